using System.Reflection;
using System.Security.Cryptography;

namespace Packer;

/// <summary>Tells whether the code that makes a kind of content is still the same. The sources lie in the assembly for that.</summary>
static class CodeStamp
{
    static readonly string[] Shared = ["Node.cs", "AssetWriter.cs", "Json.cs"];

    /// <summary>The folder of a kind's source file, or the file alone when it stands in none.</summary>
    public static string Of(Type kind)
    {
        var assembly = Assembly.GetExecutingAssembly();
        var names = assembly.GetManifestResourceNames().Select(n => (Name: n, Path: n.Replace('\\', '/'))).OrderBy(n => n.Path, StringComparer.Ordinal).ToList();
        var own = names.First(n => Path.GetFileName(n.Path) == kind.Name + ".cs").Path;
        var folder = own[..(own.LastIndexOf('/') + 1)];
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (var (name, path) in names.Where(n => Shared.Contains(n.Path) || n.Path == own || folder != "" && n.Path.StartsWith(folder)))
        {
            using var source = new StreamReader(assembly.GetManifestResourceStream(name)!);
            hash.AppendData(System.Text.Encoding.UTF8.GetBytes(path + source.ReadToEnd().ReplaceLineEndings("\n")));
        }
        return Convert.ToHexString(hash.GetHashAndReset().AsSpan(0, 16));
    }
}
