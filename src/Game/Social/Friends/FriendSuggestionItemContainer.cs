namespace Kestrane.Ombrix;

/// <summary>Suggested friends. An answered suggestion is replaced by the next one.</summary>
public sealed class FriendSuggestionItemContainer : TabItemContainer
{
    /// <summary>Seconds for which the answer stays visible.</summary>
    [SceneData] internal float minimumDelayBetweenClickAndUpdate;

    public readonly SceneEvent<string, Dictionary<string, object?>> OnButtonEntryTapped = new();

    /// <summary>Lists show their last entry first, so this reverses the server's order: real players come before the game's islanders.</summary>
    public override void Render(List<Dictionary<string, object?>> data) => base.Render([.. data.AsEnumerable().Reverse()]);

    /// <param name="newSuggestion">Replaces the answered suggestion. Null removes it without a replacement.</param>
    public void Replace(string userId, Dictionary<string, object?>? newSuggestion)
    {
        int place = itemDataList.FindIndex(entry => Equals(entry["id"], userId));
        if (place < 0)
            return;

        List<Dictionary<string, object?>> left = [.. itemDataList];
        if (newSuggestion != null && !left.Exists(entry => Equals(entry["id"], newSuggestion["id"])))
            left[place] = newSuggestion;
        else
            left.RemoveAt(place);
        base.Render(left);
    }

    /// <summary>Shows the suggestion's buttons again. A new entry makes the row forget the earlier answer.</summary>
    public void AskAgain(string userId) => base.Render(
        [.. itemDataList.Select(entry => Equals(entry["id"], userId) ? new Dictionary<string, object?>(entry) : entry)]);

    protected override void OnEntryButtonTapped(string buttonId, Dictionary<string, object?> data) => OnButtonEntryTapped.Raise(buttonId, data);
}
