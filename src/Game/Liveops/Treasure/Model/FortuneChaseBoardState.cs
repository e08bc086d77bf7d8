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
    public FortuneChaseBoardState(Preferences preferences, string stateId, bool isEnteredFirstTime, int currentLevel, int retryCount)
    {
        (this.preferences, this.stateId) = (preferences, stateId);
        if (!isEnteredFirstTime)
            stored = Load();

        (stored.Level, stored.RetryCount) = (currentLevel, retryCount);
        if (stored.SelectedXs.Count > retryCount)
            stored.SelectedXs.RemoveRange(retryCount, stored.SelectedXs.Count - retryCount);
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

    public void UpdateBoard(string boardAddress, string bgAddress)
    {
        (stored.BoardAddress, stored.BgAddress) = (boardAddress, bgAddress);
        Save();
    }

    private void Save() => preferences.SetText(stateId, Json.Write(stored));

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
