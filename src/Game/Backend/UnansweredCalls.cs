using System.Text.Json;

namespace Kestrane.Tolvik;

/// <summary>
/// What the player has done and the server has not confirmed, one file for each call: it outlasts the game, however that ends.
/// Not for the game's thread, because it waits for the disk.
/// </summary>
internal sealed class UnansweredCalls(string folder, TimeProvider time)
{
    /// <summary>So long the server knows what it has carried out. Later, it would do it again.</summary>
    private static readonly TimeSpan kept = TimeSpan.FromDays(1);

    private readonly HashSet<string> postponed = [];

    /// <summary>False when the last one couldn't be written down: it is lost if the game ends.</summary>
    public bool AreKept { get; private set; } = true;

    public void Keep(UnansweredCall call)
    {
        string file = FileOf(call.Key);
        if (File.Exists(file))
            return;

        try
        {
            Directory.CreateDirectory(folder);
            File.WriteAllText(file, Json.Write(call));
            AreKept = true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // It is sent nevertheless; whoever tells the player of a lost connection also tells them this. The next attempt
            // writes it again, so nothing half-written may stand there.
            AreKept = false;
            Forget(call.Key);
        }
    }

    /// <summary>The server has answered, whatever it said.</summary>
    public void Forget(string key)
    {
        try
        {
            File.Delete(FileOf(key));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // It is sent once more then, and the server gives the same answer.
        }
    }

    /// <summary>Leaves it for the next start.</summary>
    public void Postpone(string key) => postponed.Add(key);

    /// <summary>In the order in which they were made.</summary>
    public List<UnansweredCall> Of(string player)
    {
        if (!Directory.Exists(folder))
            return [];

        List<UnansweredCall> calls = [];
        foreach (string file in Directory.GetFiles(folder).Order(StringComparer.Ordinal))
        {
            try
            {
                if (Read(file) is not { } call || time.GetUtcNow() - call.At >= kept)
                    File.Delete(file);
                else if (call.Player == player && !postponed.Contains(call.Key))
                    calls.Add(call);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                // Somebody else holds the file. It waits for the next start, and keeps nobody out.
            }
        }

        return calls;
    }

    /// <summary>Nothing when the game ended while it was being written: then it wasn't sent either.</summary>
    private static UnansweredCall? Read(string file)
    {
        try
        {
            return Json.Read<UnansweredCall>(File.ReadAllText(file));
        }
        catch (JsonException)
        {
            return null;
        }
    }

    private string FileOf(string key) => Path.Combine(folder, key + ".json");
}
