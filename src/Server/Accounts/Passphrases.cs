using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Kestrane.Server;

/// <summary>Hashes passphrases and compares them with the stored hashes. The hash is slow on purpose, so that guessing takes long.</summary>
internal sealed class Passphrases
{
    private const int ROUNDS = 600_000, BYTES = 32, SALT_BYTES = 16;

    /// <summary>Limits how many hashes are computed at once, so that sign-ins don't take the whole processor from the other players.</summary>
    private const int MOST_AT_ONCE = 2;

    private readonly SemaphoreSlim places = new(MOST_AT_ONCE);

    public async Task<string> Hash(string passphrase)
    {
        byte[] salt = RandomNumberGenerator.GetBytes(SALT_BYTES);
        byte[] hash = await Derive(passphrase, salt, ROUNDS);
        return string.Create(CultureInfo.InvariantCulture, $"{ROUNDS}.{Convert.ToBase64String(salt)}.{Convert.ToBase64String(hash)}");
    }

    /// <param name="kept">A stored result of <see cref="Hash"/>. Its number of rounds may differ from today's.</param>
    public async Task<bool> Matches(string passphrase, string kept)
    {
        string[] parts = kept.Split('.');
        byte[] hash = await Derive(passphrase, Convert.FromBase64String(parts[1]), int.Parse(parts[0], CultureInfo.InvariantCulture));
        return CryptographicOperations.FixedTimeEquals(hash, Convert.FromBase64String(parts[2]));
    }

    private async Task<byte[]> Derive(string passphrase, byte[] salt, int rounds)
    {
        byte[] typed = Encoding.UTF8.GetBytes(passphrase);
        await places.WaitAsync();
        try
        {
            return await Task.Run(() => Rfc2898DeriveBytes.Pbkdf2(typed, salt, rounds, HashAlgorithmName.SHA256, BYTES));
        }
        finally
        {
            places.Release();
        }
    }
}
