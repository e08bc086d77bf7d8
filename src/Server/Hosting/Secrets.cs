using System.Security.Cryptography;
using System.Text;

namespace Kestrane.Server;

/// <summary>The keys of this server: made at its first start, kept beside the database, readable by its user only.</summary>
internal sealed record Secrets(string ServerKey, string TokenKey)
{
    private const int KEY_BYTES = 32;

    public static Secrets Load(string folder) => new(LoadKey(folder, "server.key"), LoadKey(folder, "token.key"));

    private static string LoadKey(string folder, string name)
    {
        string file = Path.Combine(folder, name);
        string key = File.Exists(file) ? File.ReadAllText(file).Trim() : "";
        // Anybody could sign with an empty key.
        if (key.Length == 0)
        {
            key = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(KEY_BYTES));
            PrivateFile.Write(file, Encoding.UTF8.GetBytes(key));
        }
        return key;
    }
}
