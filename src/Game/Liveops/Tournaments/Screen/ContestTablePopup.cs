/*
 * Shows the final ranking in a table that is as tall as its rows, up to a limit, and scrolls
 * beyond that. The layout builds a DynamicLeaderboard with a docked copy of the player's row;
 * Render then sizes and fills it. ShowOwn needs that data, so it runs at the end of Render or, if
 * the popup is inactive then, when it is next enabled.
 */
namespace Kestrane.Ombrix;

/// <summary>All places of a contest that is over.</summary>
public sealed class ContestTablePopup : PopUp
{
    private const int MOST_ROWS = 8;

    [SceneData] internal DynamicLeaderboard table = null!;

    public readonly SceneEvent<Dictionary<string, object?>> OnAvatarTapped = new();

    private bool isFilled;

    public override void Created()
    {
        base.Created();
        table.OnAvatarTapped += OnAvatarTapped.Raise;
    }

    public async Task Render(TournamentBoard board)
    {
        int rows = Math.Min(board.Rows.Count, MOST_ROWS);
        // The last row has no gap after it: three rows take 3 * 142 - 10 = 416.
        table.Rect.Sized(table.Rect.Size.X, rows * ContestTableLayout.PITCH - ContestTableLayout.GAP);
        // When the list scrolls, the spare room lets its last row move clear of the docked one.
        table.listView.RoomAtEnd = board.Rows.Count > rows ? ContestTableLayout.PITCH : 0f;
        // Set before table.Render, which uses the limit to find the player's place.
        table.MaxItemCount = board.Places;
        await Task.WhenAll(this.ShowPictures(board.Images), table.Render(board.Rows, board.Own, board.Images));
        isFilled = true;
        if (SceneObject.IsActiveInScene)
            table.ShowOwn(rankBefore: 0);
    }

    public override void Enabled()
    {
        base.Enabled();
        // Before the first Render has finished there are no rows to show.
        if (isFilled)
            table.ShowOwn(rankBefore: 0);
    }
}

[Asset("tournamentTable")]
internal sealed class ContestTableLayout : PopupLayout<ContestTablePopup>
{
    public const float GAP = 10f, PITCH = CupRowLayout.HEIGHT + GAP;

    /// <summary>The width of the rows, and of the panel's edges beside them.</summary>
    private const float ROW = 890f, EDGES = 128f;

    protected override float Width => ROW + EDGES;

    protected override void Build(Rect panel, ContestTablePopup popup)
    {
        popup.isCanBeOverlay = true;
        panel.Ribbon("Final places", "ribbonCup");
        // The height of one row is provisional; Render replaces it and keeps the width.
        Rect board = panel.Area().Sized(ROW, PITCH);
        popup.table = board.With<DynamicLeaderboard>();
        popup.table.row = new CupRowLayout(ROW);
        popup.table.listView = board.List(gap: GAP);
        popup.table.listView.Fill();
        SoftEdges.AddTo(popup.table.listView.ScrollView);
        popup.table.dockedItem = board.Add(new CupRowLayout(ROW)).At(Spot.Bottom).PopsIn();
    }
}
