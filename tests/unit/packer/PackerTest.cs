using System.Text;
using System.Text.Json;

/// <summary>Base of tests of the packer: a content folder of their own, which is packed and read back as the game does it.</summary>
public abstract class PackerTest : StageTest
{
    protected readonly string Root = Directory.CreateTempSubdirectory("packer").FullName;
    protected string Content => Path.Combine(Root, "content");
    protected string Output => Path.Combine(Root, "out");

    protected IAssetSource[] Mounted { get; private set; } = [];

    static PackerTest() => Packer.ComponentTypes.Register(typeof(PackerTest).Assembly);

    public override void Dispose()
    {
        base.Dispose();
        Unmount();
        Directory.Delete(Root, true);
    }

    protected void Mount() => Mounted = Assets.MountContent(Output);

    protected void Unmount()
    {
        foreach (var source in Mounted) Assets.Unmount(source);
        Mounted = [];
    }

    protected void Write(string file, string text)
    {
        var path = Path.Combine(Content, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    /// <summary>Packs and mounts the result. Returns the errors, each without the folder.</summary>
    protected string[] Pack()
    {
        var errors = new StringWriter();
        Unmount();
        var code = Packer.Packing.Run(Content, Output, TextWriter.Null, errors);
        var lines = errors.ToString().Replace(Content + Path.DirectorySeparatorChar, "").Split('\n', StringSplitOptions.RemoveEmptyEntries);
        Assert.Equal(lines.Length > 0, code != 0);
        if (code == 0) Mount();
        return lines;
    }

    /// <summary>What a table of all players holds, or one of a group.</summary>
    protected JsonElement Entry(string name, int group = 0)
    {
        using var pack = new BinaryReader(File.OpenRead(Path.Combine(Output, $"config{group}.dat")));
        while (pack.BaseStream.Position < pack.BaseStream.Length)
        {
            var (entry, packed) = (pack.ReadString(), pack.ReadBytes(pack.ReadInt32()));
            if (entry == name) return JsonDocument.Parse(Encoding.UTF8.GetString(Lzf.Unpack(packed))).RootElement.EnumerateObject().Single().Value;
        }
        throw new KeyNotFoundException(name);
    }
}
