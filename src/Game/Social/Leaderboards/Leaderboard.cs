namespace Kestrane.Ombrix;

/// <summary>A ranking with a row for each player, and a docked row that keeps the player's own place visible.</summary>
public class Leaderboard : Component
{
    [SceneData] internal LeaderboardItemBase? dockedItem;

    /// <summary>From the first place down. Players beyond the last row aren't shown.</summary>
    [SceneData] internal List<LeaderboardItemBase> items = [];

    [SceneData] internal int numberOfVisibleItems;

    public readonly SceneEvent onListEmpty = new(), onListNotEmpty = new(), OnListFull = new(), OnListNotFull = new();

    /// <summary>Raised when the player's own row scrolls into or out of view.</summary>
    public readonly SceneEvent onCurrentUserEnteredTheListView = new(), onCurrentUserExitTheListView = new();

    public event Action<Dictionary<string, object?>>? OnAvatarTapped;

    public override void Created()
    {
        base.Created();
        foreach (LeaderboardItemBase item in dockedItem.Exists() ? items.Append(dockedItem) : items)
            item.onAvatarTapped += tapped => OnAvatarTapped.Raise(tapped);
    }

    /// <param name="data">The players, best first. A single player counts as an empty list.</param>
    /// <param name="userData">The player's own record. It may be missing in the list.</param>
    /// <param name="images">Pictures of the event that the ranking belongs to.</param>
    public virtual Task Render(
        IReadOnlyList<Dictionary<string, object?>> data, Dictionary<string, object?>? userData, IReadOnlyList<Dictionary<string, object?>>? images)
    {
        // The rows expect the list to stand at its top.
        items.FirstOrDefault()?.window?.Position = Vector2.UnitY;
        (data.Count <= 1 ? onListEmpty : onListNotEmpty).Raise();
        (data.Count == items.Count ? OnListFull : OnListNotFull).Raise();

        string userId = LeaderboardItemBase.GetId(userData);
        int? position = null;
        List<Task> renders = [];
        for (int i = 0; i < items.Count; i++)
        {
            LeaderboardItemBase item = items[i];
            item.onCurrentUserEnteredTheListView.Remove(onCurrentUserEnteredTheListView.Raise);
            item.onCurrentUserExitTheListView.Remove(onCurrentUserExitTheListView.Raise);
            Dictionary<string, object?>? record = i < data.Count ? data[i] : null;
            bool isCurrentUser = record != null && LeaderboardItemBase.GetId(record) == userId;
            if (isCurrentUser)
            {
                item.onCurrentUserEnteredTheListView.Add(onCurrentUserEnteredTheListView.Raise);
                item.onCurrentUserExitTheListView.Add(onCurrentUserExitTheListView.Raise);
                position = i + 1;
            }

            renders.Add(item.Render(record, record == null ? 0 : i + 1, isCurrentUser, numberOfVisibleItems, images));
        }

        if (dockedItem.Exists())
            renders.Add(dockedItem.Render(userData, position ?? FindRankBeyond(userData), isCurrentUser: true, numberOfVisibleItems, images));
        return Task.WhenAll(renders);
    }

    /// <summary>The player isn't in the list, so a rank equal to its last place is out of date.</summary>
    private int FindRankBeyond(Dictionary<string, object?>? userData)
    {
        int rank = LeaderboardItemBase.GetNumber(userData, "rank");
        return rank == items.Count ? rank + 1 : rank;
    }
}
