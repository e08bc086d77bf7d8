using Kestrane.Rules;

namespace Kestrane.Tolvik;

/// <summary>
/// The bet, which sets what a turn costs and multiplies its prize. The player's steps decide which bets are available, and the chosen one is
/// remembered. Each table of bets has its own object; another level or booster brings a new one.
/// </summary>
public sealed class Bet
{
    private const string ID = "player_bet_number";
    private const int MINIMUM_BET_AMOUNT = 1;

    private readonly Preferences preferences;
    private readonly string key;
    private readonly bool showMaxPossibleBetAsHigh;

    /// <summary>The table's bets, from the smallest to the largest.</summary>
    private readonly List<PossibleBet> possibleBets;

    private readonly LevelGroupBet group;

    /// <summary>The highest open bet at the last check; 0 before the first one.</summary>
    private int lastMaxBet;

    /// <param name="betPath">The key of the table in the title data.</param>
    /// <param name="oldBetValue">The current bet, when a booster changes the table. Without it, the remembered bet is used.</param>
    /// <param name="keepsOldBet">Whether the old bet is kept, as far as the steps allow, even if this table doesn't list it.</param>
    /// <param name="showMaxPossibleBetAsHigh">Shows the highest available bet as high, whatever its amount.</param>
    public Bet(
        TitleData titleData, Preferences preferences, string betPath, long stepCount, int level, bool isInTutorial,
        int? oldBetValue = null, bool keepsOldBet = false, bool showMaxPossibleBetAsHigh = false)
    {
        this.preferences = preferences;
        this.showMaxPossibleBetAsHigh = showMaxPossibleBetAsHigh;
        key = ID + betPath;

        if (isInTutorial)
            Remember(MINIMUM_BET_AMOUNT);

        BetConfig config = Json.Read<BetConfig>(titleData.GetValues([betPath])[betPath])!;
        group = config.GroupOf(level);
        possibleBets = [.. group.PossibleBets.OrderBy(bet => bet.BetNumber)];
        StartingLevelAvailable = config.LevelUnlockBets;
        LockStartingLevel = config.LevelStartLock;

        value = oldBetValue is { } old && keepsOldBet
            ? Math.Max(Math.Min(old, GetMaxBetNumber(stepCount)), MINIMUM_BET_AMOUNT)
            : FindAffordable(oldBetValue ?? preferences.GetInt(key), stepCount);
        CheckForNewMaxBetAvailable(stepCount);
    }

    public event Action<int, BetType>? OnBetChange;

    public event Action<int>? OnHigherBetAvailable;

    public int value { get; private set; }
    public BetType type { get; private set; }

    /// <summary>The smallest bet of the table. Players with less energy can't build.</summary>
    public int Smallest => group.Smallest;

    /// <summary>The level from which bets can be changed.</summary>
    public int StartingLevelAvailable { get; }

    /// <summary>Whether the level has several bets, however many the steps allow.</summary>
    public bool IsChoice => possibleBets.Count > 1;

    /// <summary>The level from which the bet button is visible, but still locked.</summary>
    public int LockStartingLevel { get; }

    /// <summary>Selects the next higher bet; after the highest open one, the smallest.</summary>
    public void Increase(long steps, bool isBoosterActive)
    {
        int next = possibleBets.FindIndex(bet => bet.BetNumber == value) + 1;
        value = possibleBets[next <= FindMaxIndex(steps) ? next : 0].BetNumber;
        Remember(value);
        UpdateType(steps, isBoosterActive);
    }

    /// <summary>Selects the remembered bet, for players whose steps allow it only now.</summary>
    public void Recall(long steps)
    {
        int remembered = FindAffordable(preferences.GetInt(key), steps);
        if (remembered == value)
            return;

        value = remembered;
        UpdateType(steps, isBoosterActive: false);
    }

    /// <summary>
    /// Selects the highest open bet for which enough is left, when that isn't so for the present one. The player's choice stays remembered.
    /// </summary>
    public void Lower(long steps)
    {
        if (value <= steps)
            return;

        value = GetPossibleBets(steps).LastOrDefault(bet => bet <= steps, Smallest);
        UpdateType(steps, isBoosterActive: false);
    }

    public void UpdateType(long steps, bool isBoosterActive)
    {
        type = CalculateType(steps, isBoosterActive);
        OnBetChange.Raise(value, type);
    }

    /// <summary>Call this whenever the steps have changed.</summary>
    public void CheckForNewMaxBetAvailable(long steps)
    {
        int maxBet = GetMaxBetNumber(steps);
        int before = lastMaxBet;
        lastMaxBet = maxBet;
        type = CalculateType(steps, isBoosterActive: false);

        if (before != 0 && before < maxBet)
            OnHigherBetAvailable.Raise(maxBet);
    }

    /// <summary>Selects the smallest bet, but remembers the player's choice.</summary>
    public void ResetToMinimum() => value = MINIMUM_BET_AMOUNT;

    /// <summary>Selects the table's smallest bet in place of a lower one, which another table or lite mode has left.</summary>
    public void RaiseToSmallest() => value = Math.Max(value, Smallest);

    public bool CheckIfMaxBet(long steps, int bet) => bet == GetMaxBetNumber(steps);

    /// <summary>Returns the available bets, the smallest first.</summary>
    public int[] GetPossibleBets(long steps) => [.. possibleBets.Take(FindMaxIndex(steps) + 1).Select(bet => bet.BetNumber)];

    private int GetMaxBetNumber(long steps) => group.HighestOpen(steps);

    private int FindMaxIndex(long steps) => possibleBets.FindIndex(bet => bet.BetNumber == GetMaxBetNumber(steps));

    /// <summary>
    /// Returns the wanted bet if the player has more steps than it needs, so that it can be played again; otherwise the smallest bet.
    /// </summary>
    private int FindAffordable(int wanted, long steps)
    {
        int index = possibleBets.FindIndex(bet => bet.BetNumber == wanted);
        return Math.Max(index >= 0 && possibleBets[index].StepOpens < steps ? wanted : possibleBets[0].BetNumber, MINIMUM_BET_AMOUNT);
    }

    private BetType CalculateType(long steps, bool isBoosterActive)
    {
        var own = (BetType)possibleBets.Find(bet => bet.BetNumber == value).Type;
        if (value < GetMaxBetNumber(steps) || (own <= BetType.low && !showMaxPossibleBetAsHigh))
            return own;

        return isBoosterActive ? BetType.boosted : BetType.high;
    }

    private void Remember(int bet)
    {
        preferences.SetInt(key, bet);
        preferences.Save();
    }
}
