using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>Lists the sources of points and their worth, with a card for each group of sources.</summary>
public sealed class GaeRewardsTable : Component, IReleaseImages
{
    private const string ID_KEY = "id";

    /// <summary>The cards. A card's picture has the id of the first source in its group.</summary>
    [SceneData] internal List<GaeRewardsTableItem> gaeRewardsTableItems = [];
    [SceneData] internal ILayout<GaeRewardsTableItem> gaeRewardsTableItem = null!;
    [SceneData] internal Component gaeRewardsTableItemsHolder = null!;

    /// <summary>Raised with the number of cards that are shown.</summary>
    public readonly SceneEvent<int> OnShown = new();

    /// <param name="rewardsData">Rows, each with its sources as "rowsData".</param>
    public async Task Render(
        IReadOnlyList<Dictionary<string, object?>> rewardsData, IReadOnlyList<Dictionary<string, object?>> gaeDynamicImages)
    {
        foreach (string id in rewardsData.Select(FirstId))
        {
            if (!gaeRewardsTableItems.Exists(item => item.Id == id))
                gaeRewardsTableItems.Add(AddItem(id));
        }

        var drawing = new List<Task>();
        foreach (GaeRewardsTableItem item in gaeRewardsTableItems)
        {
            if (!HasImage(rewardsData, gaeDynamicImages, item.Id, out int index))
                continue;

            item.Show();
            drawing.Add(item.Render(ReadRow(rewardsData[index]), gaeDynamicImages));
        }

        await Task.WhenAll(drawing);
        OnShown.Raise(drawing.Count);
    }

    /// <summary>Releases the pictures, because the next event may have other sources.</summary>
    public override void Disabled()
    {
        base.Disabled();
        foreach (GaeRewardsTableItem item in gaeRewardsTableItems)
            item.Hide();
    }

    public void ReleaseImages()
    {
        foreach (GaeRewardsTableItem item in gaeRewardsTableItems)
            item.ReleaseImages();
    }

    /// <summary>A source without a row of its own is added to the last row, if the event has a picture for it.</summary>
    private static bool HasImage(
        IReadOnlyList<Dictionary<string, object?>> rewardsData, IReadOnlyList<Dictionary<string, object?>> gaeDynamicImages,
        string rowCollectableId, out int index)
    {
        index = rewardsData.ToList().FindIndex(row => FirstId(row) == rowCollectableId);
        if (index >= 0)
            return true;

        index = rewardsData.Count - 1;
        return index >= 0 && gaeDynamicImages.Any(image => ReadId(image) == rowCollectableId);
    }

    private GaeRewardsTableItem AddItem(string id)
    {
        GaeRewardsTableItem item = gaeRewardsTableItemsHolder.Add(gaeRewardsTableItem).Hidden();
        item.Id = id;
        return item;
    }

    private static IReadOnlyList<Dictionary<string, object?>> ReadRow(Dictionary<string, object?> row) =>
        row["rowsData"] as IReadOnlyList<Dictionary<string, object?>> ?? [];

    private static string FirstId(Dictionary<string, object?> row) => ReadId(ReadRow(row)[0]);
    private static string ReadId(Dictionary<string, object?> entry) =>
        Convert.ToString(entry.GetValueOrDefault(ID_KEY), CultureInfo.InvariantCulture) ?? "";
}
