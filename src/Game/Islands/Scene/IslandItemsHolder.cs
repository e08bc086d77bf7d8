namespace Kestrane.Ombrix;

/// <summary>The root of an island's template, with the list of its buildings.</summary>
public sealed class IslandItemsHolder : Component
{
    [SceneData] internal List<IslandItem> islandItems = [];

    /// <summary>Renders the buildings. Those without a view are ignored.</summary>
    public void Render(IReadOnlyList<IPlayerIslandItem> list)
    {
        foreach (IPlayerIslandItem item in list)
            islandItems.Find(view => view.Id == item.Id)?.Render(item);
    }
}
