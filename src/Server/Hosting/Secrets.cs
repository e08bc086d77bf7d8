using System.Security.Cryptography;
using System.Text;
using Jorn.FileSystem;

namespace Kestrane.Server;

/// <summary>The server's keys. They are created at its first start, and stored beside the database in files that only its user can read.</summary>
internal sealed record Secrets(string ServerKey, string TokenKey)
{
    private const int KEY_BYTES = 32;

    /// <summary>
    /// An attacker who knows the token key can sign in as any player, and can try keys offline, so it must be long. The server key may be
    /// chosen by hand, so it may be short.
    /// </summary>
    private const int MIN_TOKEN_KEY_LENGTH = 32;

    public static async Task<Secrets> Load(string folder) =>
        new(await LoadKey(folder, "server.key", 1), await LoadKey(folder, "token.key", MIN_TOKEN_KEY_LENGTH));

    private static async Task<string> LoadKey(string folder, string name, int minLength)
    {
        string file = Path.Combine(folder, name);
        string key = File.Exists(file) ? File.ReadAllText(file).Trim() : "";
        if (key.Length < minLength)
        {
            key = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(KEY_BYTES));
            await PrivateFile.Write(file, Encoding.UTF8.GetBytes(key));
        }
        return key;
    }
}
