namespace Kestrane;

/// <summary>The codes of all currencies in balances, prizes, prices and pictures. <c>docs/words.md</c> has the players' names for them.</summary>
public static class Currencies
{
    public const string COINS = "CN", GEMS = "GM", STARS = "XP", BLUE_STARS = "BS", SHIELDS = "SH";

    /// <summary>Energy, and the energy of lite mode, which players without any other use.</summary>
    public const string STEPS = "ST", LITE_STEPS = "SL";

    /// <summary>The code of prices in real money. There is no balance of it.</summary>
    public const string REAL_MONEY = "RM";

    /// <summary>Currencies that players need to take part in events.</summary>
    public const string DICE_THROWS = "DS", TRAIL_SPINS = "TS", PARTNERS_SPINS = "PS", ROCKETS = "RO", SHOVELS = "SV", PICKAXES = "DM",
        BATS = "PI", AXES = "PC", GLOVES = "JB", ANIMAL_TOKENS = "AT",
        MARKET_A = "MA", MARKET_B = "MB", MARKET_C = "MC", MARKET_D = "MD", MARKET_E = "ME", MARKET_F = "MF";

    /// <summary>Points of the events' bars. Only those of the dice board, the season pass and the daily missions are stored as balances.</summary>
    public const string DICE_BERRIES = "DG", PASS_SAVINGS = "SB", DAILY_POINTS = "DY", DICE_POINTS = "DP", TRAIL_POINTS = "TD",
        PARTNERS_POINTS = "PD", CHASE_POINTS = "MP", MINE_POINTS = "MS", GAE_POINTS = "GA", CUP_POINTS = "TA", RACE_POINTS = "TB";

    /// <summary>Points of the loyalty program, which stores them itself.</summary>
    public const string LOYALTY_POINTS = "LP", REDEEM_POINTS = "RP";
}
