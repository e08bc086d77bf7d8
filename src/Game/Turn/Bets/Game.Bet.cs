namespace Kestrane.Tolvik;

/// <summary>The bet of the main board.</summary>
public sealed partial class Game
{
    private const string BET_CONFIG = "bet_per_level_new";

    /// <summary>Another object for each table of bets. Missing before the first <see cref="LoadNewBet"/>.</summary>
    public Bet bet { get; private set; } = null!;

    /// <summary>Reads the level's bets and chooses the remembered one.</summary>
    public void LoadNewBet(long stepCount, int level, bool isInTutorial) =>
        bet = new Bet(titleData, preferences, BET_CONFIG, stepCount, level, isInTutorial);
}
