namespace Kestrane.Tolvik;

/// <summary>The boosters that there are. Their badges and popups are called like them.</summary>
public static class BoosterIds
{
    public const string BarBreaker = "BarBreaker", StealCraze = "StealCraze", IslandBoom = "IslandBoom", BetMania = "BetMania";

    public static string[] GetAll() => [BarBreaker, StealCraze, IslandBoom, BetMania];
}
