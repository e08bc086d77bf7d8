namespace Kestrane;

/// <summary>The codes of all currencies in banks, prizes, prices and pictures. <c>docs/words.md</c> has the players' names for them.</summary>
public static class Currencies
{
    public const string COINS = "CN", GEMS = "GM", STARS = "XP", BLUE_STARS = "BS", SHIELDS = "SH";

    /// <summary>Energy. While there is none, the player builds with those of lite mode.</summary>
    public const string STEPS = "ST", LITE_STEPS = "SL";

    /// <summary>The code of prices in real money. No bank holds it.</summary>
    public const string REAL_MONEY = "RM";

    /// <summary>Currencies that events are played or paid with.</summary>
    public const string DICE_THROWS = "DS", TRAIL_SPINS = "TS", PARTNERS_SPINS = "PS", ROCKETS = "RO", SHOVELS = "SV", PICKAXES = "DM",
        BATS = "PI", AXES = "PC", GLOVES = "JB", ANIMAL_TOKENS = "AT",
        MARKET_A = "MA", MARKET_B = "MB", MARKET_C = "MC", MARKET_D = "MD", MARKET_E = "ME", MARKET_F = "MF";

    /// <summary>Points of the events' bars. The bank only holds those of the dice board, the season pass and the daily missions.</summary>
    public const string DICE_BERRIES = "DG", PASS_SAVINGS = "SB", DAILY_POINTS = "DY", DICE_POINTS = "DP", TRAIL_POINTS = "TD",
        PARTNERS_POINTS = "PD", CHASE_POINTS = "MP", MINE_POINTS = "MS", GAE_POINTS = "GA", CUP_POINTS = "TA", RACE_POINTS = "TB";

    /// <summary>Points of the loyalty program, which stores them itself.</summary>
    public const string LOYALTY_POINTS = "LP", REDEEM_POINTS = "RP";
}
