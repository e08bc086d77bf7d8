namespace Kestrane.Ombrix;

/// <summary>Shows what a panel shows in a second place, each time that place is seen.</summary>
public sealed class PrizeIdToDuplicate : Component
{
    [SceneData] internal PrizePanel? sourcePrizePanel;
    [SceneData] internal Rect destinationContainer = null!;

    /// <summary>Prizes that have another layout here. Only its pictures and words are the panel's.</summary>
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

    /// <summary>Goes by the names of the parts. Pictures that belong to the layout stay.</summary>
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
