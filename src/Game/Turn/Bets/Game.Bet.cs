namespace Kestrane.Tolvik;

/// <summary>The bet of the main board.</summary>
public sealed partial class Game
{
    private const string BET_CONFIG = "bet_per_level_new";

    /// <summary>Replaced for each table of bets. Null before the first <see cref="LoadNewBet"/>.</summary>
    public Bet bet { get; private set; } = null!;

    /// <summary>Raised for the current table of bets, also after another one was loaded.</summary>
    public event Action<int, BetType>? OnBetChange;

    /// <summary>Reads the level's bets and chooses the remembered one.</summary>
    public void LoadNewBet(long stepCount, int level, bool isInTutorial) =>
        Take(new Bet(titleData, preferences, BET_CONFIG, stepCount, level, isInTutorial));

    /// <summary>Changes to another table, or to another level's bets, and keeps the current bet if possible.</summary>
    /// <param name="newConfig">The table of a booster; null for the usual one.</param>
    /// <param name="keepsBet">Keeps the bet even if the table doesn't list it.</param>
    public void ChangeBets(long stepCount, int level, bool isInTutorial, string? newConfig, bool keepsBet) => Take(new Bet(
        titleData, preferences, newConfig ?? BET_CONFIG, stepCount, level, isInTutorial, bet.value, keepsBet));

    private void Take(Bet newBet)
    {
        bet = newBet;
        newBet.OnBetChange += (value, type) => OnBetChange?.Invoke(value, type);
    }
}
