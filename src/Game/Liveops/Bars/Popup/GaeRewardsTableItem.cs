namespace Kestrane.Ombrix;

/// <summary>A card for a group of sources: its picture, and a place for each source, two side by side.</summary>
public sealed class GaeRewardsTableItem : Component, IReleaseImages, IShowsPictures
{
    private static readonly string[] pictures = ["image_address", "image_url", "imageSprite"];

    private const string TREASURE = "collect", ATTACK = "attack", STEAL = "steal";

    [SceneData] internal List<GaeRowText> rowslist = [];
    [SceneData] internal Component card = null!, rowParent = null!;
    [SceneData] internal ILayout<GaeRowText> row = null!;
    [SceneData] internal DynamicImage picture = null!;

    /// <summary>Names the place where the sources are found.</summary>
    [SceneData] internal Label heading = null!;

    /// <summary>The height for the sources. If there are too many, they are shrunk.</summary>
    [SceneData] internal float height;

    /// <summary>The margin between the sources and both edges.</summary>
    [SceneData] internal float margin;

    /// <summary>The id of the source for which the card's picture stands.</summary>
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

        rowslist.ShowFirst(rowsData.Count);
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
