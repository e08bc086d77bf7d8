namespace Kestrane.Ombrix;

/// <summary>Repeats the content of a panel in a second place, each time that place is shown.</summary>
public sealed class PrizeIdToDuplicate : Component
{
    [SceneData] internal PrizePanel? sourcePrizePanel;
    [SceneData] internal Rect destinationContainer = null!;

    /// <summary>Prizes that have another layout here, and only take pictures and texts from the panel.</summary>
    [SceneData] internal List<PrizePanelItemHolder> idToAddress = [];

    private readonly List<PrizePanelItem> spawnedCards = [];

    public override void Enabled()
    {
        base.Enabled();
        Refresh();
    }

    public void Refresh()
    {
        spawnedCards.ForEach(card => card.SceneObject.Destroy());
        spawnedCards.Clear();
        foreach (PrizePanelItemHolder holder in sourcePrizePanel?.Items ?? [])
        {
            if (holder.AllItems.FirstOrDefault(item => item.SceneObject.IsActive) is not { } shown
                || (idToAddress.Find(other => other.id == holder.id)?.template ?? holder.template) is not { } template)
                continue;

            PrizePanelItem copy = destinationContainer.Add(template);
            copy.SetActive(true);
            CopyLook(shown.Transform, copy.Transform);
            spawnedCards.Add(copy);
        }
    }

    /// <summary>Copies pictures and texts between parts of the same name. Pictures that belong to the layout stay.</summary>
    private static void CopyLook(Transform from, Transform to)
    {
        if (from.SceneObject.Get<Image>() is { } picture && to.SceneObject.Get<DynamicImage>() != null && to.SceneObject.Get<Image>() is { } place)
            (place.Picture, place.Color) = (picture.Picture, picture.Color);
        if (from.SceneObject.Get<Label>() is { } words && to.SceneObject.Get<Label>() is { } label)
            label.Text = words.Text;

        foreach (Transform part in from.Children)
        {
            if (to.Find(part.SceneObject.Name) is { } twin)
                CopyLook(part, twin);
        }
    }
}
