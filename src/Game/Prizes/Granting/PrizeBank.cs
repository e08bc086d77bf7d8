using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Collects what is won during a game, so that it can be granted at its end.</summary>
public sealed class PrizeBank
{
    private readonly List<PrizeBankItem> items = [];
    private readonly IReadOnlySet<string> excludedVcs;

    /// <param name="excludedVcs">Currencies that are left out because the caller credits them itself.</param>
    public PrizeBank(IReadOnlySet<string>? excludedVcs = null) => this.excludedVcs = excludedVcs ?? new HashSet<string>();

    public IReadOnlyList<PrizeBankItem> Items => items;

    /// <summary>Adds the item without the excluded currencies, unless the rest can't be granted now or there is none.</summary>
    public void Add(CatalogItem item, string? vcMultiplierId, int bet)
    {
        CatalogItem copy = item.Clone();
        copy.AdditionalRewards = item.AdditionalRewards;
        copy.AdditionalRewardVcMultiplier = item.AdditionalRewardVcMultiplier;
        foreach (string code in item.GetVirtualCurrencies().Keys.Where(excludedVcs.Contains))
            copy.RemoveVc(code);
        if (copy.HasContent() && copy.IsValid())
            items.Add(new PrizeBankItem(copy, vcMultiplierId, bet));
    }

    public void Add(IReadOnlyList<CatalogItem> newItems, string? vcMultiplierId, int bet)
    {
        foreach (CatalogItem item in newItems)
            Add(item, vcMultiplierId, bet);
    }

    public List<CatalogItem> GetCatalogItems() => [.. items.Select(item => item.CatalogItem)];

    public void Clear() => items.Clear();
}
