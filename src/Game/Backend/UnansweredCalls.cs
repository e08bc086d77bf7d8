using System.Text.Json;
using Jorn.FileSystem;

namespace Kestrane.Tolvik;

/// <summary>
/// Keeps calls that the server hasn't confirmed, one file each, so that they survive a crash. Don't use it on the game's thread, because it blocks on
/// the disk.
/// </summary>
internal sealed class UnansweredCalls(string folder, TimeProvider time)
{
    private const string ENDING = ".json", NEW = ".new";

    /// <summary>The server remembers a call's id for this long.</summary>
    private static readonly TimeSpan remembered = TimeSpan.FromDays(1);

    /// <summary>False when the latest call couldn't be written: it is lost if the game ends.</summary>
    public bool AreKept { get; private set; } = true;

    public async Task Keep(UnansweredCall call)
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
            // The call is sent nevertheless, and the message about a lost connection mentions it. The next attempt writes the file again, so delete
            // a half-written one.
            AreKept = false;
            await Forget(call.Key).ConfigureAwait(false);
        }
    }

    /// <summary>
    /// Keeps a call in its new form. If that can't be written, the old one stays, unless the call is about to be sent: a file that doesn't say when
    /// would have it repeated at any time, also after the server has forgotten it.
    /// </summary>
    public async Task Change(UnansweredCall call)
    {
        string file = FileOf(call.Key);
        try
        {
            Directory.CreateDirectory(folder);
            File.WriteAllText(file + NEW, Json.Write(call));
            await HeldFile.WhenReleased(() => File.Move(file + NEW, file, overwrite: true)).ConfigureAwait(false);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            AreKept = false;
            if (call.At != null)
                await Forget(call.Key).ConfigureAwait(false);
        }
    }

    /// <summary>
    /// Whether the server would carry the call out once, however often it has come before. After a day, a repeat could be done a second time. So could
    /// one from a time that is still to come: the clock was wrong, and nobody knows how old the call is.
    /// </summary>
    public bool MayRepeat(UnansweredCall call) => call.At is not { } at || (time.GetUtcNow() - at).Duration() < remembered;

    /// <summary>
    /// Deletes a call after the server has answered, whether it succeeded or not. Nobody needs to wait for it, while another program holds the file.
    /// </summary>
    public async Task Forget(string key)
    {
        try
        {
            await HeldFile.WhenReleased(() => File.Delete(FileOf(key))).ConfigureAwait(false);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // The call is then sent once more, and the server repeats its answer. After a day, the player is told that the end is unknown.
        }
    }

    /// <summary>The player's calls, oldest first.</summary>
    public List<UnansweredCall> Of(string player)
    {
        if (!Directory.Exists(folder))
            return [];

        List<UnansweredCall> calls = [];
        foreach (string file in Directory.GetFiles(folder, "*" + ENDING).Order(StringComparer.Ordinal))
        {
            // Calls are named by their ids. Everything else may be the player's own.
            if (!Guid.TryParse(Path.GetFileNameWithoutExtension(file), out _))
                continue;

            try
            {
                if (Read(file) is not { } call)
                    File.Delete(file);
                else if (call.Player == player)
                    calls.Add(call);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                // Another process has the file open. The call waits for the next start, and the login goes on.
            }
        }

        return calls;
    }

    /// <summary>Null when the game ended while writing the file: the call wasn't sent then.</summary>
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

    private string FileOf(string key) => Path.Combine(folder, key + ENDING);
}
