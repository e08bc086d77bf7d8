namespace Kestrane.Tolvik;

/// <summary>The names of all boosters. Their badges and popups have the same names.</summary>
public static class BoosterIds
{
    public const string BarBreaker = "BarBreaker", StealCraze = "StealCraze", IslandBoom = "IslandBoom", BetMania = "BetMania";

    public static string[] GetAll() => [BarBreaker, StealCraze, IslandBoom, BetMania];
}
