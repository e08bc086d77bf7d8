namespace Kestrane.Tolvik;

/// <summary>
/// The progress to the next level's unlock, with one step for each building that stands. The progress is stored on the device, so that a prize
/// that wasn't given yet isn't forgotten.
/// </summary>
public sealed class UnlockBar
{
    private const string FILL_KEY = "unlock_bar_fill";
    private const string LEVEL_KEY = "unlock_bar_level";
    private const string CONFIG_KEY = "unlock_config";

    private readonly Client client;
    private readonly Preferences preferences;

    /// <param name="completedItems">The number of buildings on the current island that stand and aren't broken.</param>
    public UnlockBar(Client client, TitleData titleData, Preferences preferences, int level, int completedItems)
    {
        this.client = client;
        this.preferences = preferences;
        UnlockConfig config = titleData.GetDeserializedValue<UnlockConfig>(CONFIG_KEY) ?? new();
        Unlocks = config.unlocks;
        UnlockConfigIsActive = config.unlockBarIsActive;
        MaxUnlockLevel = Unlocks.Select(unlock => unlock.level).DefaultIfEmpty().Max();
        Validate(level, completedItems);
    }

    public IReadOnlyList<Unlock> Unlocks { get; }
    public bool UnlockConfigIsActive { get; }
    public int MaxUnlockLevel { get; }

    public bool IsActive() => GetBarLevel() > 0 && UnlockConfigIsActive && GetBarLevel() < MaxUnlockLevel;

    /// <summary>The level whose island fills the bar.</summary>
    public int GetBarLevel() => preferences.GetInt(LEVEL_KEY);
    public void SetBarLevel(int level) => preferences.SetInt(LEVEL_KEY, level);
    public int GetBarFill() => preferences.GetInt(FILL_KEY);
    public void SetBarFill(int fill) => preferences.SetInt(FILL_KEY, fill);

    /// <summary>The unlock that the full bar gives, and the one after it.</summary>
    public Unlock CurrentUnlock() => FindAtLevel(GetBarLevel() + 1);
    public Unlock NextUnlock() => FindAtLevel(GetBarLevel() + 2);

    /// <summary>Whether the bar announces and opens that feature, which then needs no announcement of its own.</summary>
    public bool Announces(UnlockId unlockId) => UnlockConfigIsActive && Unlocks.Any(unlock => unlock.unlockId == unlockId);
    public Unlock FindUnlock(UnlockId unlockId) => Unlocks.FirstOrDefault(unlock => unlock.unlockId == unlockId) ?? new();

    /// <summary>
    /// Asks the server for the prize of the full bar, and empties the bar. Nothing changes if that fails, or if the server hasn't saved the level
    /// yet.
    /// </summary>
    public async Task<(Unlock Reached, UnlockPrizeReply Given)> GrantCurrentUnlock(int level)
    {
        Unlock reached = CurrentUnlock();
        UnlockPrizeReply given = reached.HasPresent ? await client.GrantUnlockPrize() : new();
        if (reached.HasPresent && given.Level < level)
            throw new InvalidOperationException($"The server doesn't know of level {level} yet");

        SetBarLevel(level);
        SetBarFill(0);
        return (reached, given);
    }

    public Unlock FindAtLevel(int level) => Unlocks.FirstOrDefault(unlock => unlock.level == level) ?? new();

    /// <summary>Corrects the bar, because the player may have played on another device, or have lost buildings.</summary>
    private void Validate(int level, int completedItems)
    {
        int barLevel = GetBarLevel();
        if (!UnlockConfigIsActive || level >= MaxUnlockLevel)
        {
            SetBarLevel(level);
        }
        else if (barLevel < 1 || barLevel > level || barLevel < level - 1)
        {
            SetBarLevel(level);
            SetBarFill(completedItems);
        }
        else if (barLevel == level && GetBarFill() > completedItems)
        {
            SetBarFill(completedItems);
        }
    }

    private sealed class UnlockConfig
    {
        public bool unlockBarIsActive { get; set; }
        public List<Unlock> unlocks { get; set; } = [];
    }
}
