using System.Security.Cryptography;
using System.Text;

namespace Cfg;

/// <summary>Tells whether a game and the world of another machine play by the same tables. Words don't count.</summary>
public static class TablesVersion
{
    const string words = "global_tblocalization";

    /// <param name="files">SHA-256 of each table's file, in small hexadecimal digits, by the file's name.</param>
    public static string Of(IEnumerable<(string Name, string Hash)> files) =>
        Hash(Encoding.UTF8.GetBytes(string.Concat(files.Where(file => !file.Name.StartsWith(words, StringComparison.Ordinal)).OrderBy(file => file.Name, StringComparer.Ordinal).Select(file => $"{file.Name} {file.Hash}\n"))))[..12];

    /// <summary>Of all that lie in a folder.</summary>
    public static string Of(string folder) => Of(Directory.GetFiles(folder).Select(file => (Path.GetFileName(file), Hash(File.ReadAllBytes(file)))));

    static string Hash(byte[] bytes) => Convert.ToHexStringLower(SHA256.HashData(bytes));
}
