/*
 * Builds the cup page: podium and prize chips on top, and below them a scrolling list with the
 * player's row docked at the window's bottom. CupPopup splits the board by the number of prize
 * panels: the podium and chips take the first ranks, and DynamicLeaderboard takes the rest.
 */
namespace Kestrane.Ombrix;

[Asset("tournament")]
internal sealed class CupLayout : CanvasLayout<CupPopup>
{
    private const float LIST_TOP = 880f, WIDTH = 1016f;

    /// <summary>How far the panel reaches below the window.</summary>
    private const float BEYOND = 60f;
    private const float SECONDS = 0.15f, PRIZE_SIZE = 76f, PRIZES_WIDTH = 264f;

    /// <summary>The room below the player's docked row.</summary>
    private const float DOCK = 18f;

    protected override void Build(Rect root, CupPopup popup)
    {
        popup.id = "tournament";
        popup.ComesAndGoes(SECONDS);
        root.Fill().WholePage("Cup", "boat", "trophy");
        root.Pennants();
        root.Banner("", "ribbonCup", 640f, out popup.title).At(Spot.Top, y: 36f);
        popup.popupTimer = root.Countdown().At(Spot.Top, y: 198f);

        popup.podium = root.Add(new PodiumLayout()).At(Spot.Top, y: 330f);
        popup.podium.AddMedals();
        Rect shelf = root.Area().Sized(980f, 100f).At(Spot.Top, y: 758f);
        // The order is by rank, not from left to right: the winner's chip is in the middle, the
        // second's on the left, the third's on the right.
        foreach (float x in (float[])[0f, -320f, 320f])
            popup.prizes.Add(shelf.Row(padding: new(18f, 2f, 18f, 6f)).Background("chip").At(Spot.Middle, x).PrizesWithin(PRIZE_SIZE, PRIZES_WIDTH));

        Rect board = root.Image("panel").Dock(Side.Left, WIDTH, new(-WIDTH / 2f, LIST_TOP, 0f, -BEYOND)).Rect;
        (board.AnchorMin, board.AnchorMax) = (new Vector2(0.5f, 0f), new Vector2(0.5f, 1f));
        popup.leaderboard = board.With<DynamicLeaderboard>();
        // Read after the loop has added the panels, so the list starts at the fourth player.
        popup.leaderboard.first = popup.prizes.Count;
        popup.leaderboard.row = new CupRowLayout();
        popup.leaderboard.listView = board.List(gap: 10f);
        popup.leaderboard.listView.Fill(new(40f, 30f, 40f, BEYOND));
        // 18 + 132 = 150 lets the last row scroll above the docked one.
        popup.leaderboard.listView.RoomAtEnd = DOCK + CupRowLayout.HEIGHT;
        Rect alone = board.EmptyPicture("The others are on their way.");
        // The leaderboard raises this for fewer than two records, so a player alone on the board
        // sees it too.
        popup.leaderboard.onListEmpty.Add(alone.Show);
        popup.leaderboard.onListNotEmpty.Add(alone.Hide);
        // A child of root, not of the board, so CupPopup has to switch it off separately when it
        // hides the list.
        popup.leaderboard.dockedItem = root.Add(new CupRowLayout()).At(Spot.Bottom, y: DOCK).PopsIn();
        popup.infoButton = root.RoundButton(Look.Info, 96f).At(Spot.TopLeft, 34f, 38f);
        popup.close = root.RoundButton(Look.Cross, 108f).At(Spot.TopRight, 28f, 32f);
    }
}
