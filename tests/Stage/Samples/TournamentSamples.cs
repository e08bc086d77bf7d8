/*
 * Fills the views of tournaments and races. Those that show a ranking get it from Board: cups have
 * 20 places with the player at 12, and races have 5 with the player at 2. Entry and info views
 * need no ranking, only prizes and the data of a bar from BarSamples. Views with a countdown get a
 * timer from Run, which is already started when Render receives it.
 */
using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Stage;

internal static class TournamentSamples
{
    private const string OWN = "player";

    /// <summary>
    /// Board reads the name and face at rank - 1, so these 20 entries limit a board to 20 places.
    /// </summary>
    private static readonly (string Name, string Face)[] people =
    [
        ("Mira", "rabbit"), ("Captain Pepperoni", "penguin"), ("Odo", "bear"), ("Lotta", "koala"),
        ("Fern", "frog"), ("Hugo of the hills", "hedgehog"),
        ("Tilda", "cat"), ("Bruno", "panda"), ("Wim", "owl"), ("Sol", "lion"), ("Nives", "polarBear"), ("Pepe", "parrot"), ("Ida", "otter"),
        ("Quill", "tiger"), ("Bramble", "pig"), ("Otto", "fox"), ("Mina", "rabbit"), ("Professor Hoot", "owl"),
        ("Juna", "squirrel"), ("Flip", "seal"),
    ];

    [Sample("tournament")]
    public static void FillCup(CupPopup popup) => popup.Render("Harvest cup", Board(20, 12), 17, Run(popup)).Forget("Filling a sample");

    [Sample("tournamentRace")]
    public static void FillRace(RacePopup popup) => popup.Render("Harbour race", Board(5, 2), 3, Run(popup)).Forget("Filling a sample");

    [Sample("tournamentEntry")]
    public static void FillCupEntry(ContestEntryPopup popup) => FillEntry(popup, isRace: false);

    [Sample("tournamentRaceEntry")]
    public static void FillRaceEntry(ContestEntryPopup popup) => FillEntry(popup, isRace: true);

    [Sample("tournamentInfo")]
    public static void FillCupInfo(ContestEntryPopup popup) => popup.Render(
        140, Run(popup), new EntryPopupViewModel { gaeData = BarSamples.Describe("trophy"), grandPrizes = Prizes(1) }).Forget("Filling a sample");

    [Sample("tournamentRaceInfo")]
    public static void FillRaceInfo(ContestEntryPopup popup) => popup.Render(
        140, Run(popup), new EntryPopupViewModel
        {
            gaeData = BarSamples.Describe("boat"),
            showProgressBar = false,
            grandPrizes = new Dictionary<string, object?> { ["GM"] = 40L },
        })
        .Forget("Filling a sample");

    private static void FillEntry(ContestEntryPopup popup, bool isRace)
    {
        popup.Tell(isRace ? "Harbour race" : "Harvest cup", isRace ? 4 : 19);
        Dictionary<string, object?> bar = BarSamples.Describe(isRace ? "boat" : "trophy");
        // The description is changed before it is shown: the goal becomes 50, against the score of
        // 20 below, the milestone prize is cleared, and the prizes are those of a race or a cup.
        bar["currentMission"] = new Dictionary<string, object?> { ["goal"] = 50 };
        bar["milestonesPrize"] = null;
        bar["prizes"] = TournamentBoard.DescribeEntry(isRace);
        popup.Render(20, Run(popup), new EntryPopupViewModel { gaeData = bar, grandPrizes = Prizes(1) }).Forget("Filling a sample");
    }

    [Sample("tournamentResult")]
    public static void FillCupResult(TournamentResultPopup popup) =>
        popup.Render("Harvest cup", Board(20, 12), Prizes(12)).Forget("Filling a sample");

    [Sample("tournamentRaceResult")]
    public static void FillRaceResult(TournamentResultPopup popup) =>
        popup.Render("Harbour race", Board(5, 2), new Dictionary<string, object?> { ["ST"] = 10L }).Forget("Filling a sample");

    [Sample("tournamentTable")]
    public static void FillTable(ContestTablePopup popup) => popup.Render(Board(20, 12)).Forget("Filling a sample");

    /// <summary>
    /// The value of own must lie between 1 and places, or the lookup of the player's row at the end
    /// throws.
    /// </summary>
    internal static TournamentBoard Board(int places, int own)
    {
        // The integer division comes before the factor 5, so scores are multiples of 5 that fall
        // with the rank: 12,480 / 4 * 5 = 15,600 for rank 1, and 542 * 5 = 2,710 for rank 20. Five
        // places mean a race, where 60 / rank gives 60, 30 and 20 GM, then 15 and 12 ST.
        List<Dictionary<string, object?>> rows =
        [
            .. Enumerable.Range(1, places).Select(rank => TournamentBoard.Describe(new TournamentLeaderboardRecord
            {
                owner_id = rank == own ? OWN : $"{rank}",
                score = 12_480 / (rank + 3) * 5,
                rank = rank,
                create_time = new CreateTime { seconds = rank * 7 % 5 },
                metadata = Json.Write(new TournamentPlayer
                {
                    Username = people[rank - 1].Name,
                    AvatarUrl = rank == own ? "fox" : people[rank - 1].Face,
                }),
            }, places == 5 ? new() { [rank < 4 ? "GM" : "ST"] = 60L / rank } : Prizes(rank))),
        ];
        return new TournamentBoard(rows, rows[own - 1], places);
    }

    /// <summary>
    /// Rank 2 gets 245,000 CN and 15 GM, and rank 3 gets 163,333 CN, rounded down. Ranks start at
    /// 1: a 0 would fall into the first case and divide by zero.
    /// </summary>
    private static Dictionary<string, object?> Prizes(int rank) => rank switch
    {
        <= 3 => new() { ["CN"] = 490_000L / rank, ["GM"] = 30L / rank, ["Gift"] = 1L },
        <= 10 => new() { ["CN"] = 84_000L, ["GM"] = 8L },
        _ => new() { ["ST"] = 15L },
    };

    /// <summary>
    /// Each call adds another timer to the popup, so call it once per popup.
    /// </summary>
    internal static Ombrix.Timer Run(PopUp popup)
    {
        Ombrix.Timer timer = popup.Add<Ombrix.Timer>();
        timer.StartTimer(7_524);
        return timer;
    }
}
