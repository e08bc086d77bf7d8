namespace Kestrane.Ombrix;

/// <summary>Players who could become friends. Whoever is answered gives way to the next one.</summary>
public sealed class FriendSuggestionItemContainer : TabItemContainer
{
    /// <summary>What became of the press is seen for so long.</summary>
    [SceneData] internal float minimumDelayBetweenClickAndUpdate;

    public readonly SceneEvent<string, Dictionary<string, object?>> OnButtonEntryTapped = new();

    /// <summary>The first one stands at the top: whoever plays here comes before those who are made up.</summary>
    public override void Render(List<Dictionary<string, object?>> data) => base.Render([.. data.AsEnumerable().Reverse()]);

    /// <param name="newSuggestion">Takes the place of the one who was answered. Without one, the list becomes shorter.</param>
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

    /// <summary>The player can press the suggestion's buttons once more.</summary>
    public void AskAgain(string userId) => base.Render(
        [.. itemDataList.Select(entry => Equals(entry["id"], userId) ? new Dictionary<string, object?>(entry) : entry)]);

    protected override void OnEntryButtonTapped(string buttonId, Dictionary<string, object?> data) => OnButtonEntryTapped.Raise(buttonId, data);
}
