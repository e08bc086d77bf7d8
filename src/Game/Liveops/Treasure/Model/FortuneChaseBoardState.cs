using System.Globalization;
using System.Text.Json;

namespace Kestrane.Tolvik;

/// <summary>
/// How the board looks, kept on the device between two visits: where the player has dug, and how the places and the ground were drawn.
/// The server knows best at which level she is, and how often she has dug there.
/// </summary>
public sealed class FortuneChaseBoardState
{
    private readonly Preferences preferences;
    private readonly string stateId;
    private Stored stored = new();

    /// <param name="isEnteredFirstTime">In this run: what an older one has left counts no more.</param>
    /// <param name="places">On this level.</param>
    public FortuneChaseBoardState(
        Preferences preferences, string stateId, bool isEnteredFirstTime, int currentLevel, int retryCount, int places)
    {
        (this.preferences, this.stateId) = (preferences, stateId);
        if (!isEnteredFirstTime)
            stored = Load();

        (stored.Level, stored.RetryCount) = (currentLevel, retryCount);
        string[] all = [.. Enumerable.Range(1, places).Select(place => place.ToString(CultureInfo.InvariantCulture))];

        // What the device has forgotten was dug all the same: the first ones that are free stand for it.
        stored.SelectedXs = [.. stored.SelectedXs.Intersect(all).Take(retryCount)];
        stored.SelectedXs.AddRange([.. all.Except(stored.SelectedXs).Take(retryCount - stored.SelectedXs.Count)]);
    }

    public int Level => stored.Level;

    /// <summary>Places of this level in which there was nothing.</summary>
    public int RetryCount => stored.RetryCount;

    /// <summary>The numbers of the places, from 1, as they were dug.</summary>
    public IReadOnlyList<string> SelectedXs => stored.SelectedXs;

    /// <summary>Nothing until it is drawn.</summary>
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

    /// <summary>At once: a game that is killed now has dug there all the same.</summary>
    private void Save()
    {
        preferences.SetText(stateId, Json.Write(stored));
        preferences.Save();
    }

    /// <summary>What can't be read is as good as nothing.</summary>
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
