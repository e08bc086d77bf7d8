namespace Kestrane.Ombrix;

/// <summary>All toys with their prizes, and the grand prize at the end. The current toy is always visible.</summary>
internal sealed class PinataMap : Map<PinataMapItem>
{
    /// <summary>The number of the current toy, and of all.</summary>
    [SceneData] internal Label number = null!;
    [SceneData] internal Image chest = null!;

    /// <summary>Shows the grand prize when its chest is pressed.</summary>
    [SceneData] internal Tooltip grandPrize = null!;

    /// <summary>Shows the prize of a toy that is pressed. It lies outside the list, which would clip it.</summary>
    [SceneData] internal PrizeTooltip content = null!;

    private readonly HashSet<PinataMapItem> followed = [];
    private IReadOnlyList<IReadOnlyDictionary<string, object?>> prizes = [];
    private int current;

    /// <param name="current">The index of the current toy.</param>
    /// <param name="prizes">The prizes of all toys, in their order.</param>
    public void Render(int current, IReadOnlyList<IReadOnlyDictionary<string, object?>> prizes)
    {
        this.prizes = prizes;
        Count(current);
        FillItems(Math.Min(current, prizes.Count - 1), prizes.Count);
    }

    public async Task RenderGrandPrize(IReadOnlyDictionary<string, object?>? content)
    {
        chest.SceneObject.SetActive(content != null);
        if (content != null)
            await grandPrize.Render(new Dictionary<string, object?> { ["prizes"] = content });
    }

    public void GoTo(int next)
    {
        Count(next);
        for (int i = 0; i < prizes.Count; i++)
            FindItem(i)?.Place(i - current);
        ScrollTo(Math.Min(next, prizes.Count - 1));
    }

    /// <summary>Marks the current toy as open.</summary>
    public void Complete()
    {
        FindItem(current)?.Complete();
        if (current < prizes.Count - 1)
            return;

        chest.Picture = Host.Assets.GetPicture("chestGoldOpen");
        chest.Beat();
    }

    protected override void CreateNewItem(PinataMapItem item, int newItemIndex)
    {
        if (followed.Add(item))
            item.touch.OnClick.Add(() => Tell(item));
        item.Render(prizes[newItemIndex], newItemIndex - current, isLast: newItemIndex == prizes.Count - 1);
    }

    private void Count(int next)
    {
        current = next;
        number.Text = $"{Math.Min(current + 1, prizes.Count)}/{prizes.Count}";
    }

    private void Tell(PinataMapItem item)
    {
        int index = Enumerable.Range(0, prizes.Count).First(i => FindItem(i) == item);
        content.Transform.Position = item.Transform.Position;
        content.Render(new() { ["prizes"] = prizes[index] }, takesPresses: false);
        content.Open();
    }
}
