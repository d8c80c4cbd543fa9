using System.Buffers.Binary;
using System.Text;
using Brisklume;

namespace StartupTests;

/// <summary>Base of tests that write configuration packs of their own: a player's folder, and one with what ships.</summary>
public abstract class ConfigTest : StageTest
{
    readonly string _data = Folders.Data, _content = Folders.Content;
    protected readonly string Root = Directory.CreateTempSubdirectory("config").FullName;

    protected ConfigTest()
    {
        (Folders.Data, Folders.Content) = (Path.Combine(Root, "data"), Path.Combine(Root, "content"));
        Directory.CreateDirectory(Folders.Content);
        for (var group = 0; group < 3; group++) Write(group, ("a table", "{}"));
    }

    public override void Dispose()
    {
        base.Dispose();
        (Folders.Data, Folders.Content) = (_data, _content);
        Directory.Delete(Root, true);
        GC.SuppressFinalize(this);
    }

    protected static GameConfig Config => GameConfig.Instance!;

    protected static string PackFile(int group) => Path.Combine(Folders.Content, $"config{group}.dat");

    /// <summary>Writes the pack of a group anew.</summary>
    protected static void Write(int group, params (string Name, string Json)[] entries) => File.WriteAllBytes(PackFile(group), Pack(entries));

    protected static byte[] Pack(params (string Name, string Json)[] entries)
    {
        var pack = new MemoryStream();
        var length = new byte[4];
        foreach (var (name, json) in entries)
        {
            var (key, data) = (Encoding.UTF8.GetBytes(name), Lzf.Pack(Encoding.UTF8.GetBytes(json)));
            BinaryPrimitives.WriteInt32LittleEndian(length, data.Length);
            pack.WriteByte((byte)key.Length);
            pack.Write(key);
            pack.Write(length);
            pack.Write(data);
        }
        return pack.ToArray();
    }

    /// <summary>Reads all tables, as the launch does. Returns whether it came to its end.</summary>
    protected static bool Load()
    {
        var (complete, failed) = (false, false);
        Config.LoadComplete += () => complete = true;
        Config.LoadFailed += _ => failed = true;
        Config.Load();
        for (var i = 0; i < 10000 && !complete && !failed; i++)
        {
            // Copies come from another thread.
            if (i > 100) Thread.Sleep(1);
            Step();
        }
        return complete;
    }
}
