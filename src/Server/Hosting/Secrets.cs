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
        if (!File.Exists(file))
            PrivateFile.Write(file, Encoding.UTF8.GetBytes(Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(KEY_BYTES))));
        return File.ReadAllText(file).Trim();
    }
}
