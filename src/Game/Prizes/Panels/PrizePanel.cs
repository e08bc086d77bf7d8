using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>Shows a set of prizes, each with a view of its own. Kinds without a view of their own are only shown if they bring pictures.</summary>
public sealed class PrizePanel : Component, IReleaseImages
{
    [SceneData] internal List<PrizePanelItemHolder> items = [];

    /// <summary>The parent of the prizes, if it isn't the panel itself.</summary>
    [SceneData] internal Rect? shelf;

    /// <summary>The layout for kinds of prizes that have no item of their own.</summary>
    [SceneData] internal ILayout<PrizePanelItem>? others;

    /// <summary>Whether the panel has room for one prize only: it shows the rarest, and the number of the others.</summary>
    [SceneData] internal bool isForOne;

    /// <summary>Lists all prizes. On a panel for one prize, a press opens it.</summary>
    [SceneData] internal PrizeTooltip? tooltip;

    /// <summary>The number of prizes that aren't shown.</summary>
    [SceneData] internal Label? more;

    /// <summary>Whether the prizes appear one after the other.</summary>
    [SceneData] internal bool waitBetweenPrizes;

    /// <summary>The order from left to right; kinds that it doesn't name follow. If empty, the items keep their order.</summary>
    [SceneData] internal List<PrizeTypes> prizesOrder = [];

    /// <summary>New prizes were rendered; with their number.</summary>
    public readonly SceneEvent<int> OnShown = new();

    private readonly Turnstile renderings = new();

    public event Action<PrizeCard>? OnPrizeCardInstantiated;

    public IReadOnlyList<PrizePanelItemHolder> Items => items;
    public bool IsShowingPrizes { get; private set; }

    public void Render(IReadOnlyDictionary<string, long> prizes) =>
        Render(prizes.ToDictionary(prize => prize.Key, prize => (object?)prize.Value)).Forget("Showing prizes");

    /// <summary>Ends when all prizes are drawn. Calls that come meanwhile wait.</summary>
    public async Task Render(IReadOnlyDictionary<string, object?> prizes)
    {
        await renderings.Enter(UntilDestroyed);
        try
        {
            CloseAllPrizes();
            await ShowPrizes(prizes);
        }
        finally
        {
            renderings.Leave();
        }
    }

    public void CloseAllPrizes()
    {
        IsShowingPrizes = false;
        foreach (PrizePanelItem item in items.SelectMany(holder => holder.AllItems))
            item.SetActive(false);
    }

    public void ShowTooltip() => tooltip?.Open();

    public void ReleaseImages()
    {
        tooltip?.ReleaseImages();
        foreach (PrizePanelItem item in items.SelectMany(holder => holder.AllItems))
            item.ReleaseImages();
    }

    private async Task ShowPrizes(IReadOnlyDictionary<string, object?> prizes)
    {
        AddOthers(prizes);
        TellOfAll(prizes);
        var shown = new List<PrizePanelItemHolder>();

        // A card is listed under its kind and under its name, but must be shown once.
        var seen = new HashSet<object?>(ReferenceEqualityComparer.Instance);
        var drawing = new List<Task>();
        foreach (PrizePanelItemHolder holder in isForOne ? FindRarest(prizes) : items)
        {
            if (!prizes.TryGetValue(holder.id, out object? value) || !seen.Add(value))
                continue;

            IReadOnlyList<object?> values = value as IReadOnlyList<object?> ?? [value];
            for (int i = 0; i < values.Count; i++)
            {
                if (GetItem(holder, i) is { } item)
                    drawing.Add(Show(item, values[i]));
            }

            shown.Add(holder);
            if (waitBetweenPrizes && holder.prizeItem != null)
                await Clock.Delay(holder.prizeItem.DisplayingTime, UntilDestroyed);
        }

        await Task.WhenAll(drawing);
        IsShowingPrizes = drawing.Count > 0;
        OnShown.Raise(drawing.Count);
        if (prizesOrder.Count > 0)
            SortPrizesByType(shown);
    }

    private void TellOfAll(IReadOnlyDictionary<string, object?> prizes)
    {
        int count = prizes.Values.Where(value => value is not null).Distinct(ReferenceEqualityComparer.Instance).Count();
        tooltip?.Render(prizes.Count > 0 ? new() { ["prizes"] = prizes } : null, takesPresses: count > 1);
        if (!more.Exists())
            return;

        more.Text = $"+{count - 1}";
        more.SceneObject.SetActive(count > 1);
    }

    private void AddOthers(IReadOnlyDictionary<string, object?> prizes)
    {
        if (others == null)
            return;

        items.AddRange(
            from prize in prizes
            where HasPicture(prize.Value) && !items.Exists(holder => holder.id == prize.Key)
            select new PrizePanelItemHolder { id = prize.Key, template = others });
    }

    /// <summary>
    /// The prize that a panel for one shows: an item if there is one, because items are rarer than currencies, else the first currency.
    /// </summary>
    private IEnumerable<PrizePanelItemHolder> FindRarest(IReadOnlyDictionary<string, object?> prizes) =>
        items.Where(holder => prizes.ContainsKey(holder.id))
            .OrderByDescending(holder => holder.id == PrizePanels.CHARACTER || holder.template == others || holder.template is CardPreviewLayout).Take(1);

    private static bool HasPicture(object? value) => value is IReadOnlyList<object?> several
        ? several.All(HasPicture)
        : value is IReadOnlyDictionary<string, object?> data
            && data.GetValueOrDefault("dynamicImages") is IReadOnlyList<Dictionary<string, object?>> { Count: > 0 };

    private static async Task Show(PrizePanelItem item, object? value)
    {
        await item.Render(value);
        item.SetActive(true);
    }

    private PrizePanelItem? GetItem(PrizePanelItemHolder holder, int index)
    {
        if (holder.prizeItem != null || index < holder.clonedPrizeItems.Count)
            return holder.prizeItem ?? holder.clonedPrizeItems[index];
        if (holder.template == null)
            return null;

        PrizePanelItem item = (shelf ?? Rect).Add(holder.template).Hidden();
        holder.clonedPrizeItems.Add(item);
        if (item is PrizeCard card)
            OnPrizeCardInstantiated.Raise(card);
        return item;
    }

    private void SortPrizesByType(IReadOnlyList<PrizePanelItemHolder> shown)
    {
        int place = 0;
        foreach (PrizePanelItem item in shown.OrderBy(FindPlace).SelectMany(holder => holder.AllItems))
            item.Transform.SiblingIndex = place++;
    }

    private int FindPlace(PrizePanelItemHolder holder)
    {
        int place = Enum.TryParse(holder.id, out PrizeTypes type) ? prizesOrder.IndexOf(type) : -1;
        return place < 0 ? prizesOrder.Count : place;
    }
}
