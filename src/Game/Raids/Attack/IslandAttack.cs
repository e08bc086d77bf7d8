namespace Kestrane.Ombrix;

/// <summary>An opponent's island, on which the player shoots at one building.</summary>
public sealed class IslandAttack : Component
{
    [SceneData] internal List<IslandItemAttack> islandItemAttack = [];

    public event Action<IslandItemAttack>? OnItemSelection;

    public IReadOnlyList<IslandItemAttack> Items => islandItemAttack;

    public override void Created()
    {
        base.Created();
        foreach (IslandItemAttack item in islandItemAttack)
            item.OnSelection.Add(() => Choose(item));
    }

    /// <param name="level">The owner's level, which is part of the buildings' ids, because later levels reuse the templates.</param>
    public void Render(IReadOnlyList<IPlayerIslandItem> list, int level)
    {
        foreach (IslandItemAttack view in islandItemAttack)
        {
            view.AdjustIslandId(level);
            if (list.FirstOrDefault(item => item.Id == view.Id) is { } item)
                view.Render(item);
        }
    }

    public void SetAllItemsClickable(bool clickable)
    {
        foreach (IslandItemAttack item in islandItemAttack)
            item.SetClickable(clickable);
    }

    /// <summary>Lets only this building be chosen. Returns it, or null if there is none.</summary>
    public IslandItemAttack? ShowTutorialOnIslandItem(string id)
    {
        foreach (IslandItemAttack item in islandItemAttack)
            item.SetClickable(item.Id == id);
        return islandItemAttack.Find(item => item.Id == id);
    }

    private void Choose(IslandItemAttack item)
    {
        SetAllItemsClickable(false);
        OnItemSelection.Raise(item);
    }
}
