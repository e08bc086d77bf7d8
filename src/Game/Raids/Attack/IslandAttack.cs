namespace Kestrane.Ombrix;

/// <summary>Somebody else's island: one shot at one of its buildings.</summary>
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

    /// <param name="level">The owner's: templates are used again for later ones.</param>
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

    /// <summary>No other can be chosen. Answers it, to be pointed at.</summary>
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
