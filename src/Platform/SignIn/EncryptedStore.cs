using System.Security.Cryptography;
using System.Text.Json;
using Jorn.FileSystem;

namespace Kestrane.Platform;

/// <summary>
/// Stores secrets in an encrypted file, and the key in another file. Only the current user can read them. One of the files alone, for example
/// in a copy of the game's settings, reveals nothing.
/// </summary>
public sealed class EncryptedStore : IProtectedStore
{
    private const int KEY_BYTES = 32, NONCE_BYTES = 12, TAG_BYTES = 16;

    private readonly string file, keyFile;
    private readonly Action<string, Exception?> report;
    private readonly Lock gate = new();
    private readonly Dictionary<string, string> secrets;

    /// <summary>The key of the encryption. Null until a secret is stored, and if the old key can't decrypt the file.</summary>
    private byte[]? cipherKey;

    /// <param name="folder">The folder with the game's settings.</param>
    /// <param name="report">Called when a secret can't be read or stored.</param>
    public EncryptedStore(string folder, Action<string, Exception?> report)
    {
        this.report = report;
        (file, keyFile) = (Path.Combine(folder, "secrets.bin"), Path.Combine(folder, "secrets.key"));
        secrets = Load();
    }

    public string Read(string key)
    {
        lock (gate)
            return secrets.GetValueOrDefault(key, "");
    }

    public void Write(string key, string value)
    {
        lock (gate)
        {
            secrets[key] = value;
            Save();
        }
    }

    public void Delete(string key)
    {
        lock (gate)
        {
            if (secrets.Remove(key))
                Save();
        }
    }

    private Dictionary<string, string> Load()
    {
        try
        {
            if (!File.Exists(file) || !File.Exists(keyFile))
                return [];

            ReadOnlySpan<byte> content = File.ReadAllBytes(file);
            if (content.Length < NONCE_BYTES + TAG_BYTES)
                throw new CryptographicException("The file is too short.");

            byte[] text = new byte[content.Length - NONCE_BYTES - TAG_BYTES];
            byte[] found = File.ReadAllBytes(keyFile);
            using var cipher = new AesGcm(found, TAG_BYTES);
            cipher.Decrypt(content[..NONCE_BYTES], content[(NONCE_BYTES + TAG_BYTES)..], content[NONCE_BYTES..(NONCE_BYTES + TAG_BYTES)], text);
            cipherKey = found;
            return JsonSerializer.Deserialize<Dictionary<string, string>>(text) ?? [];
        }
        catch (Exception damage) when (damage is CryptographicException or JsonException or IOException or UnauthorizedAccessException)
        {
            report("The stored sign-ins can't be read, so the player has to sign in again", damage);
            return [];
        }
    }

    private void Save()
    {
        try
        {
            if (cipherKey == null)
            {
                byte[] made = RandomNumberGenerator.GetBytes(KEY_BYTES);
                Write(keyFile, made);
                cipherKey = made;
            }

            byte[] text = JsonSerializer.SerializeToUtf8Bytes(secrets);
            byte[] nonce = RandomNumberGenerator.GetBytes(NONCE_BYTES), tag = new byte[TAG_BYTES], hidden = new byte[text.Length];
            using var cipher = new AesGcm(cipherKey, TAG_BYTES);
            cipher.Encrypt(nonce, text, hidden, tag);
            Write(file, [.. nonce, .. tag, .. hidden]);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            report("A sign-in can't be stored, and ends with the game", failure);
        }
    }

    /// <summary>Waits until the file is in its place, because the game may end right after a sign-in.</summary>
    private static void Write(string file, byte[] content) => PrivateFile.Write(file, content).GetAwaiter().GetResult();
}
