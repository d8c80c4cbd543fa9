/*
 * Gives bundle tests a throwaway player's folder, a folder for shipped content and a server, and
 * points the global Folders at the first two. A test writes manifests through Init, which hands
 * over to Start; that one calls the manager and steps the stage until the answer has come. Folders
 * is shared by the whole process, so Dispose puts the content folder back before it deletes the
 * temporary root.
 */
using System.Security.Cryptography;
using System.Text;
using Brisklume;

namespace StartupTests;

/// <summary>Base of tests of the bundle manager: a player's folder and one with what ships, both empty, and a server.</summary>
public abstract class BundleTest : StageTest
{
    /// <summary>The folder with the game's own content.</summary>
    protected readonly string ShippedContent = Folders.Content;
    /// <summary>
    /// A URL made from this path without escaping would break at the percent signs, the space or
    /// the hash.
    /// </summary>
    protected readonly string Root = Directory.CreateTempSubdirectory("bundles %D0%98 #").FullName;
    protected readonly BundleServer Server = new();

    protected static AssetBundleManager Manager => AssetBundleManager.Instance!;
    protected string Cache => Directory.CreateDirectory(Path.Combine(Root, "data/Assets/Current")).FullName;
    protected string Shipped => Directory.CreateDirectory(Path.Combine(Root, "content/AssetBundles")).FullName;

    /// <summary>
    /// Field initialisers run before constructor bodies, so ShippedContent already holds the old
    /// folder when this overwrites it.
    /// </summary>
    protected BundleTest() => (Folders.Data, Folders.Content) = (Path.Combine(Root, "data"), Path.Combine(Root, "content"));

    public override void Dispose()
    {
        base.Dispose();
        Server.Dispose();
        Folders.Content = ShippedContent;
        Directory.Delete(Root, true);
        GC.SuppressFinalize(this);
    }

    protected static string Md5(string content) => Convert.ToHexString(MD5.HashData(Encoding.UTF8.GetBytes(content)));

    protected static string Entry(string name, string content, bool ships = false) =>
        $$"""{"name":"{{name}}","size":{{content.Length}},"hash":"{{Md5(content)}}","pack":{{(ships ? "true" : "false")}}}""";

    /// <summary>Writes both manifests and lets the manager read them. Returns its answer.</summary>
    protected int Init(string assets, string dependencies = """{"scenes":{},"assets":{},"bundles":{}}""", string policy = "d")
    {
        File.WriteAllText(Path.Combine(Shipped, policy + "-assets.json.txt"), assets);
        File.WriteAllText(Path.Combine(Shipped, policy + "-dependencies.json.txt"), dependencies);
        return Start(policy);
    }

    protected int Start(string policy = "d")
    {
        var code = -1;
        Manager.Init("d", policy, Server.Address, null, answer => code = answer);
        Until(() => code >= 0);
        return code;
    }

    protected static void Until(Func<bool> reached)
    {
        // The first 500 turns merely yield and the other 6500 sleep a millisecond, so a wait that
        // isn't fulfilled ends after some seconds in the assertion below.
        for (var i = 0; i < 7000 && !reached(); i++)
        {
            Thread.Sleep(i < 500 ? 0 : 1);
            Step();
        }
        Assert.True(reached());
    }
}
