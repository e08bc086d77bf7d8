using static Kestrane.Currencies;

namespace Kestrane.Ombrix;

/// <summary>
/// The treasures on which reels can stop: their names in the catalog, and their usual pictures. Treasures with a picture in an event's "art"
/// configuration needn't be listed here.
/// </summary>
internal static class Treasures
{
    public static readonly (string Name, string Picture)[] All =
    [
        ("Single Gold", "coin"),
        ("Pile Of Gold", "coinPile"),
        ("Pack Of Gold", "coins"),
        ("Steps", "step"),
        ("Shield", "shield"),
        ("Gems", "gem"),
        ("Card", "collection"),
        ("tournament_a_collectable", "trophy"),
        ("tournament_b_collectable", "boat"),
        ("MesA", MARKET_A),
        ("MesB", MARKET_B),
        ("MesC", MARKET_C),
        ("MesD", MARKET_D),
        ("MesE", MARKET_E),
        ("MesF", MARKET_F),
        ("Rocket", ROCKETS),
        ("Pinata", BATS),
        ("HiddenChest", AXES),
        ("JackInTheBox", GLOVES),
        ("Attack", "aim"),
        ("Steal", "chestWood"),
        ("StealBoosted", "chestPurple"),
    ];
}
