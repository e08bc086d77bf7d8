namespace Kestrane.Ombrix;

/// <summary>
/// What reels can stop on: the names that treasures have in the catalog, and their usual pictures. Those that an event's configuration
/// shows among its "art" needn't stand here.
/// </summary>
internal static class Treasures
{
    public static readonly (string Name, string Picture)[] ALL =
    [
        ("Single Gold", "coin"),
        ("Pile Of Gold", "coinPile"),
        ("Pack Of Gold", "coins"),
        ("Steps", "step"),
        ("Shield", "shield"),
        ("Gems", "gem"),
        ("Gae", "corn"),
        ("Card", "collection"),
        ("tournament_a_collectable", "trophy"),
        ("tournament_b_collectable", "boat"),
        ("MesA", "MA"),
        ("MesB", "MB"),
        ("MesC", "MC"),
        ("MesD", "MD"),
        ("MesE", "ME"),
        ("MesF", "MF"),
        ("Dice", "DP"),
        ("Rocket", "RO"),
        ("Pinata", "PI"),
        ("JackInTheBox", "JB"),
        ("Trail", "TD"),
        ("Partners", "PD"),
        ("FortuneChase", "MP"),
        ("ZezezeRovudiriz", "MS"),
        ("Attack", "aim"),
        ("Steal", "chestWood"),
        ("StealBoosted", "chestPurple"),
    ];
}
