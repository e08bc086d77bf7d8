using System.Security.Cryptography;

namespace Kestrane.Server;

/// <summary>The keys of this server: made at its first start, kept beside the database, readable by its user only.</summary>
internal sealed record Secrets(string ServerKey, string TokenKey)
{
    private const int KEY_BYTES = 32;

    public static Secrets Load(string folder)
    {
        string file = Path.Combine(folder, "secrets.json");
        if (File.Exists(file))
            return Json.Read<Secrets>(File.ReadAllText(file));

        var secrets = new Secrets(NewKey(), NewKey());
        PrivateFile.Write(file, System.Text.Encoding.UTF8.GetBytes(Json.Write(secrets)));
        return secrets;
    }

    private static string NewKey() => Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(KEY_BYTES));
}
