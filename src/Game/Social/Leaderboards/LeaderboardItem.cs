using System.Globalization;

namespace Kestrane.Ombrix;

public sealed class LeaderboardItem : LeaderboardItemBase
{
    [SceneData] internal Label playerName = null!, score = null!, rank = null!;

    public override async Task Render(
        Dictionary<string, object?>? d, int index, bool isCurrentUser, int numberOfVisibleItems, IReadOnlyList<Dictionary<string, object?>>? images)
    {
        await base.Render(d, index, isCurrentUser, numberOfVisibleItems, images);
        bool isShown = d != null && GetNumber(d, "rank") != 0;
        item.SceneObject.SetActive(isShown);
        if (!isShown)
            return;

        HandlePlacementEvents(index);
        playerName.Text = Label.Escape(nameValue);
        score.Text = GetNumber(d, "score").ToString(CultureInfo.InvariantCulture);
        rank.Text = index.ToString(CultureInfo.InvariantCulture);
        (isCurrentUser ? onCurrentUser : onOtherUser).Raise();
        LoadAvatar(d!);
    }
}
