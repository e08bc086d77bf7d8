using System.Globalization;
using System.Text.Json;

namespace Kestrane.Tolvik;

/// <summary>
/// The state of the board, kept on the device between two visits: the places that were dug, and the arrangement and ground that were drawn.
/// The server decides about the level and the number of failed attempts.
/// </summary>
public sealed class FortuneChaseBoardState
{
    private readonly Preferences preferences;
    private readonly string stateId;
    private Stored stored = new();

    /// <param name="isEnteredFirstTime">The player enters the board for the first time in this run, so the state of older runs is dropped.</param>
    /// <param name="places">The number of places on this level.</param>
    public FortuneChaseBoardState(
        Preferences preferences, string stateId, bool isEnteredFirstTime, int currentLevel, int retryCount, int places)
    {
        (this.preferences, this.stateId) = (preferences, stateId);
        if (!isEnteredFirstTime)
            stored = Load();

        (stored.Level, stored.RetryCount) = (currentLevel, retryCount);
        string[] all = [.. Enumerable.Range(1, places).Select(place => place.ToString(CultureInfo.InvariantCulture))];

        // If the device has lost some of the places that were dug, the first free ones are marked instead.
        stored.SelectedXs = [.. stored.SelectedXs.Intersect(all).Take(retryCount)];
        stored.SelectedXs.AddRange([.. all.Except(stored.SelectedXs).Take(retryCount - stored.SelectedXs.Count)]);
    }

    public int Level => stored.Level;

    /// <summary>The number of empty places that the player has found on this level.</summary>
    public int RetryCount => stored.RetryCount;

    /// <summary>The numbers of the places that were dug, counted from 1 and in their order.</summary>
    public IReadOnlyList<string> SelectedXs => stored.SelectedXs;

    /// <summary>Null until the ground is drawn.</summary>
    public string? BoardAddress => stored.BoardAddress;
    public string? BgAddress => stored.BgAddress;

    public void Dig(string xId, bool isGem)
    {
        stored.SelectedXs.Add(xId);
        if (!isGem)
            stored.RetryCount++;
        Save();
    }

    public void NextLevel()
    {
        stored.Level++;
        stored.RetryCount = 0;
        stored.SelectedXs.Clear();
        Save();
    }

    public void UpdateBoard(string boardAddress)
    {
        stored.BoardAddress = boardAddress;
        Save();
    }

    public void UpdateBgAddress(string? bgAddress)
    {
        stored.BgAddress = bgAddress;
        Save();
    }

    /// <summary>Saves at once, so that a place stays dug even when the game is killed.</summary>
    private void Save()
    {
        preferences.SetText(stateId, Json.Write(stored));
        preferences.Save();
    }

    /// <summary>Loads the state. An unreadable one counts as none.</summary>
    private Stored Load()
    {
        try
        {
            Stored? found = preferences.GetText(stateId) is { Length: > 0 } text ? Json.Read<Stored>(text) : null;
            return found?.SelectedXs?.TrueForAll(place => int.TryParse(place, CultureInfo.InvariantCulture, out _)) == true ? found : new Stored();
        }
        catch (JsonException)
        {
            return new Stored();
        }
    }

    private sealed class Stored
    {
        public int Level { get; set; }
        public int RetryCount { get; set; }
        public List<string> SelectedXs { get; set; } = [];
        public string? BoardAddress { get; set; }
        public string? BgAddress { get; set; }
    }
}
