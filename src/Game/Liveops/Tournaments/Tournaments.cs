namespace Kestrane.Tarnhold;

/// <summary>Two days for a place among twenty.</summary>
public sealed class TournamentA(EventFrame frame)
    : TournamentManager(frame, "TournamentA", Currencies.CUP_POINTS, "tournAManager.Init.");

/// <summary>A day for a place among five.</summary>
public sealed class TournamentB(EventFrame frame)
    : TournamentManager(frame, "TournamentB", Currencies.RACE_POINTS, "tournBManager.Init");
