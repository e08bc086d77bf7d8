namespace Kestrane.Server;

/// <summary>A contest of two days with twenty players on each board.</summary>
internal sealed class HarvestCup(
    EventFrame frame, PointBars bars, EventPrizes prizes, ContestBoards boards, Content files, Every<IContest> all)
    : Contest(frame, bars, prizes, boards, files, all, "TournamentA", "cup", "tournament_a_collectable", "tournament_a");

/// <summary>A contest of one day with five players on each board.</summary>
internal sealed class HarbourRace(
    EventFrame frame, PointBars bars, EventPrizes prizes, ContestBoards boards, Content files, Every<IContest> all)
    : Contest(frame, bars, prizes, boards, files, all, "TournamentB", "race", "tournament_b_collectable", "tournament_b");
