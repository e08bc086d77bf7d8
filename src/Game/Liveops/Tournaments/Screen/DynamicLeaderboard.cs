namespace Kestrane.Ombrix;

/// <summary>
/// A long ranking with only as many rows as can be seen. While the player's own row is out of view, a copy of it is docked at the edge.
/// </summary>
public sealed class DynamicLeaderboard : Component
{
    [SceneData] internal RecyclingList listView = null!;
    [SceneData] internal ILayout<LeaderboardItemBase> row = null!;
    [SceneData] internal TournamentLeaderboardItem dockedItem = null!;

    /// <summary>The number of players that are shown elsewhere, such as on a podium, and left out of the list.</summary>
    [SceneData] internal int first;

    public readonly SceneEvent onListEmpty = new(), onListNotEmpty = new(), OnListFull = new(), OnListNotFull = new();

    private IReadOnlyList<Dictionary<string, object?>> data = [];
    private IReadOnlyList<Dictionary<string, object?>>? images;
    private string ownerId = "";

    /// <summary>The index of the player's row; negative when it is shown elsewhere.</summary>
    private int ownIndex = -1;
    private bool isDocked;

    public event Action<Dictionary<string, object?>>? OnAvatarTapped;

    /// <summary>The list ends after that many players.</summary>
    public int MaxItemCount { get; set; }

    public override void Created()
    {
        base.Created();
        dockedItem.onAvatarTapped += Tap;
        listView.ScrollView.OnScroll.Add(_ => ShowDocked());
    }

    /// <param name="data">Best first.</param>
    /// <param name="userData">The player's own record. It may be missing in <paramref name="data"/>.</param>
    public Task Render(
        IReadOnlyList<Dictionary<string, object?>> data, Dictionary<string, object?> userData, IReadOnlyList<Dictionary<string, object?>>? images)
    {
        (this.data, this.images, ownerId) = (data, images, LeaderboardItemBase.GetId(userData));
        (data.Count < 2 ? onListEmpty : onListNotEmpty).Raise();
        (data.Count >= MaxItemCount ? OnListFull : OnListNotFull).Raise();
        int place = FindPlace(LeaderboardItemBase.GetNumber(userData, "rank"));
        return dockedItem.Render(new(userData) { ["rank"] = place }, place, isCurrentUser: true, MaxItemCount, images);
    }

    /// <summary>Returns the player's place. Without a row on the list, it is behind the list's end, never on the last row.</summary>
    private int FindPlace(int rank)
    {
        int index = data.Take(MaxItemCount).ToList().FindLastIndex(entry => LeaderboardItemBase.GetId(entry) == ownerId);
        return index >= 0 ? index + 1 : rank == MaxItemCount ? rank + 1 : rank;
    }

    /// <summary>Brings the player's row into sight, and lets it climb to its place.</summary>
    /// <param name="rankBefore">The rank that the player saw last; 0 for none.</param>
    public void ShowOwn(int rankBefore)
    {
        listView.ShowRows(row, Math.Max(0, Math.Min(data.Count, MaxItemCount) - first), SetCell);
        ownIndex = data.Take(MaxItemCount).ToList().FindIndex(entry => LeaderboardItemBase.GetId(entry) == ownerId) - first;
        if (ownIndex >= 0)
            listView.ScrollTo(ownIndex);
        dockedItem.SceneObject.SetActive(isDocked = IsDockNeeded());
        TournamentLeaderboardItem own = listView.FindRow(ownIndex) as TournamentLeaderboardItem ?? dockedItem;
        own.ClimbFrom(rankBefore).Forget("Moving the player's row up the ranking");
    }

    private void ShowDocked()
    {
        if (IsDockNeeded() == isDocked)
            return;

        isDocked = !isDocked;
        if (isDocked)
            dockedItem.PopIn();
        else
            dockedItem.PopOut();
    }

    private bool IsDockNeeded() => ownIndex < 0 || !listView.IsInSight(ownIndex);

    private void SetCell(LeaderboardItemBase item, int index)
    {
        Dictionary<string, object?> entry = data[first + index];
        item.onAvatarTapped -= Tap;
        item.onAvatarTapped += Tap;
        item.Render(entry, first + index + 1, LeaderboardItemBase.GetId(entry) == ownerId, MaxItemCount, images)
            .Forget("Showing a row of a leaderboard");
    }

    private void Tap(Dictionary<string, object?> tapped) => OnAvatarTapped.Raise(tapped);
}
