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

    private readonly Lock gate = new();
    private readonly PriorityQueue<TaskCompletionSource, (bool IsNew, long Number)> waiting = new();
    private int running;
    private long number;

    public async Task<string> Hash(string passphrase)
    {
        byte[] salt = RandomNumberGenerator.GetBytes(SALT_BYTES);
        byte[] hash = await Derive(passphrase, salt, ROUNDS, isNew: true);
        return string.Create(CultureInfo.InvariantCulture, $"{ROUNDS}.{Convert.ToBase64String(salt)}.{Convert.ToBase64String(hash)}");
    }

    /// <param name="kept">A stored result of <see cref="Hash"/>. Its number of rounds may differ from today's.</param>
    public async Task<bool> Matches(string passphrase, string kept)
    {
        string[] parts = kept.Split('.');
        byte[] hash = await Derive(passphrase, Convert.FromBase64String(parts[1]), int.Parse(parts[0], CultureInfo.InvariantCulture), isNew: false);
        return CryptographicOperations.FixedTimeEquals(hash, Convert.FromBase64String(parts[2]));
    }

    /// <param name="isNew">New passphrases wait until all who sign in have had their turn: many may join at once.</param>
    private async Task<byte[]> Derive(string passphrase, byte[] salt, int rounds, bool isNew)
    {
        byte[] typed = Encoding.UTF8.GetBytes(passphrase);
        await WaitForPlace(isNew);
        try
        {
            return await Task.Run(() => Rfc2898DeriveBytes.Pbkdf2(typed, salt, rounds, HashAlgorithmName.SHA256, BYTES));
        }
        finally
        {
            Leave();
        }
    }

    private Task WaitForPlace(bool isNew)
    {
        lock (gate)
        {
            if (running < MOST_AT_ONCE)
            {
                running++;
                return Task.CompletedTask;
            }

            var turn = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
            waiting.Enqueue(turn, (isNew, number++));
            return turn.Task;
        }
    }

    private void Leave()
    {
        lock (gate)
        {
            if (waiting.TryDequeue(out TaskCompletionSource? next, out _))
                next.SetResult();
            else
                running--;
        }
    }
}
