using System.Security.Cryptography;
using System.Text;

namespace WqKit;

/// <summary>MD5 digests, for telling contents apart. Texts come in lower case, files in upper case, as manifests hold them.</summary>
public static class WqSecurity
{
    public static string Md5Sum(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text)));

    /// <summary>Raises what the file raises. May be called on any thread.</summary>
    public static string Md5File(string path)
    {
        using var file = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.Read, 128 * 1024);
        return Convert.ToHexString(MD5.HashData(file));
    }
}
