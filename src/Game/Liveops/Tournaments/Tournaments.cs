namespace Kestrane.Tarnhold;

/// <summary>The contest of two days, with twenty players on a leaderboard.</summary>
public sealed class TournamentA(EventFrame frame)
    : TournamentManager(frame, "TournamentA", Currencies.CUP_POINTS, "tournAManager.Init.");

/// <summary>The contest of one day, with five players on a leaderboard.</summary>
public sealed class TournamentB(EventFrame frame)
    : TournamentManager(frame, "TournamentB", Currencies.RACE_POINTS, "tournBManager.Init");
