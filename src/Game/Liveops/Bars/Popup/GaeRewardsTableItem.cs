namespace Kestrane.Ombrix;

/// <summary>A group of sources: its picture, and a line for each.</summary>
public sealed class GaeRewardsTableItem : Component, IReleaseImages
{
    private static readonly string[] pictures = ["image_address", "image_url", "imageSprite"];

    [SceneData] internal List<GaeRowText> rowslist = [];
    [SceneData] internal Component rowParent = null!;
    [SceneData] internal ILayout<GaeRowText> row = null!;
    [SceneData] internal DynamicImageHolder dynamicImageHolder = null!;

    /// <summary>The source that it stands for, by the picture that it shows.</summary>
    public string Id
    {
        get => dynamicImageHolder.dynamicImages[0].Id;
        internal set => dynamicImageHolder.dynamicImages[0].Id = value;
    }

    public async Task Render(
        IReadOnlyList<Dictionary<string, object?>> rowsData, IReadOnlyList<Dictionary<string, object?>> gaeDynamicImages)
    {
        // A source may bring a picture of its own.
        await dynamicImageHolder.CreateAssets([.. gaeDynamicImages, .. rowsData.Take(1).Where(source => pictures.Any(source.ContainsKey))]);
        while (rowslist.Count < rowsData.Count)
            rowslist.Add(rowParent.Add(row));

        foreach ((int i, GaeRowText line) in rowslist.Index())
            line.SceneObject.SetActive(i < rowsData.Count);
        await Task.WhenAll(rowslist.Zip(rowsData, (line, entry) => line.Render(entry, gaeDynamicImages)));
    }

    public void ReleaseImages()
    {
        dynamicImageHolder.UnloadAssets();
        foreach (GaeRowText line in rowslist)
            line.ReleaseImages();
    }
}
