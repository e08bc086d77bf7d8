namespace Kestrane.Ombrix;

/// <summary>A group of sources: its picture, and a place for each, two side by side.</summary>
public sealed class GaeRewardsTableItem : Component, IReleaseImages, IShowsPictures
{
    private static readonly string[] pictures = ["image_address", "image_url", "imageSprite"];

    private const string TREASURE = "collect", ATTACK = "attack", STEAL = "steal";

    [SceneData] internal List<GaeRowText> rowslist = [];
    [SceneData] internal Component card = null!, rowParent = null!;
    [SceneData] internal ILayout<GaeRowText> row = null!;
    [SceneData] internal DynamicImage picture = null!;

    /// <summary>Where the sources are met.</summary>
    [SceneData] internal Label heading = null!;

    /// <summary>For the sources. More than fit in are smaller.</summary>
    [SceneData] internal float height;

    /// <summary>Between the sources and both edges.</summary>
    [SceneData] internal float margin;

    /// <summary>The source that it stands for, by the picture that it shows.</summary>
    public string Id
    {
        get => picture.Id;
        internal set => picture.Id = value;
    }

    public async Task Render(
        IReadOnlyList<Dictionary<string, object?>> rowsData, IReadOnlyList<Dictionary<string, object?>> gaeDynamicImages)
    {
        heading.Text = IsAbout(TREASURE) ? "On pillars" : IsAbout(ATTACK) || IsAbout(STEAL) ? "In raids" : "";

        // A source may bring a picture of its own.
        await this.ShowPictures([.. gaeDynamicImages, .. rowsData.Take(1).Where(source => pictures.Any(source.ContainsKey))]);
        while (rowslist.Count < rowsData.Count)
            rowslist.Add(rowParent.Add(row));

        foreach ((int i, GaeRowText line) in rowslist.Index())
            line.SceneObject.SetActive(i < rowsData.Count);
        await Task.WhenAll(rowslist.Zip(rowsData, (line, entry) => line.Render(entry, gaeDynamicImages)));
        rowParent.SetScale(MathF.Min(1f, height / MathF.Max(1f, rowParent.Rect.Size.Y)));
    }

    private bool IsAbout(string source) => Id.Contains(source, StringComparison.Ordinal);

    public void SetWidth(float width)
    {
        card.Sized(width, card.Rect.Size.Y);
        foreach (GaeRowText line in rowslist)
            line.Sized((width - margin) / 2f, line.Rect.Size.Y);
    }

    public void ReleaseImages()
    {
        this.ReleasePictures();
        foreach (GaeRowText line in rowslist)
            line.ReleaseImages();
    }
}
