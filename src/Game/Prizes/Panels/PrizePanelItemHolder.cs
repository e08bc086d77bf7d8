namespace Kestrane.Ombrix;

/// <summary>How a panel shows one kind of prize: on an item that lies on it, or on as many copies as there are prizes.</summary>
public sealed class PrizePanelItemHolder
{
    /// <summary>The prize's key.</summary>
    public required string id { get; init; }
    public PrizePanelItem? prizeItem { get; init; }
    public ILayout<PrizePanelItem>? template { get; init; }

    /// <summary>Copies of the item, which are reused.</summary>
    internal List<PrizePanelItem> clonedPrizeItems { get; } = [];

    internal IEnumerable<PrizePanelItem> AllItems => prizeItem == null ? clonedPrizeItems : [prizeItem];
}
