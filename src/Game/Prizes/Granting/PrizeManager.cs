using System.Runtime.ExceptionServices;
using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// Grants all prizes. The server has given them already: here currencies are credited and fly to
/// their counters, and every other item goes to the feature that it belongs to, one after the other.
/// </summary>
public sealed partial class PrizeManager
{
    private readonly Player player;
    private readonly Catalog catalog;
    private readonly Dictionary<string, IBundleItemOwner> owners = [];
    private Router router = null!;
    private PrizeGranter? boardGranter;

    public PrizeManager(Player player, Catalog catalog)
    {
        this.player = player;
        this.catalog = catalog;
    }

    /// <summary>Raised before and after each call of <c>GrantPrizes</c>, even if it fails; the second with the source and the items.</summary>
    public event Action? OnPrizesGrantStarted;
    public event Action<string?, IReadOnlyList<CatalogItem>>? OnPrizesGranted;

    /// <summary>Currencies were credited, and their flights have ended.</summary>
    public event Action<IReadOnlyDictionary<string, long>, PrizeOccasion>? OnVcPrizesClaimed;
    public event Action<IReadOnlyDictionary<string, long>>? OnVcPrizesClaimedAfterEffects;

    /// <summary>Raised before and after the items of a prize that aren't currencies are granted.</summary>
    public event Action? OnNonVcPrizesGrantStarted;
    public event Action<string?, IReadOnlyList<CatalogItem>>? OnNonVcPrizesGranted;

    public void OnSceneLoaded(Router router)
    {
        this.router = router;
        popUps = router.popUps;
        boardGranter = router.prizeGranter;
    }

    /// <summary>Takes all bundle items with that <see cref="IBundleItem.Id"/>. Those without an owner are passed over.</summary>
    public void AddOwner(string bundleItemId, IBundleItemOwner owner) => owners.Add(bundleItemId, owner);

    /// <summary>Grants the item, and ends when the player has everything. Failures are passed on to the caller.</summary>
    /// <param name="vcMultiplierId">The table of multipliers by level; null or empty for none.</param>
    /// <param name="prizeGranter">The granter of the screen in front; by default, the board's.</param>
    /// <param name="origin">Where the currencies fly from.</param>
    /// <param name="level">The level for the multipliers; by default, the player's.</param>
    /// <param name="grantLoyalty">Shows the points of a purchase. It is called once.</param>
    public async Task GrantPrizes(
        CatalogItem item, string? vcMultiplierId, RewardGainSource grantSource, PrizeGranter? prizeGranter = null,
        string? source = null, string? sourceId = null, Transform? origin = null,
        IReadOnlyDictionary<string, long>? itemPrice = null, int? level = null, Func<Task>? grantLoyalty = null)
    {
        Task? points = null;
        Task ShowPoints() => points ??= grantLoyalty?.Invoke() ?? Task.CompletedTask;
        var occasion = new PrizeOccasion(grantSource, source, sourceId, itemPrice, ShowPoints);
        OnPrizesGrantStarted.Raise();
        try
        {
            await GrantVirtualCurrencies(
                item.GetVcsPrizes(vcMultiplierId, level ?? player.GetLevel(), 1), occasion, prizeGranter, origin);
            await GrantNonVCBundleItems(item, vcMultiplierId, occasion, prizeGranter, level);
            await ShowPoints();
        }
        finally
        {
            OnPrizesGranted.Raise(source, [item]);
        }
    }

    /// <summary>Grants several items: first all currencies in one flight, then everything else. A failure doesn't stop the other items.</summary>
    /// <param name="dontUseParticleIds">Flights that are left out because the caller shows them itself.</param>
    public Task GrantPrizes(
        IReadOnlyList<CatalogItem> catalogItems, string? vcMultiplierId, RewardGainSource grantSource,
        PrizeGranter? prizeGranter = null, string? source = null, string? sourceId = null,
        IReadOnlyList<string>? dontUseParticleIds = null) =>
        GrantTogether(
            [.. catalogItems.Select(item => new PrizeBankItem(item, vcMultiplierId, Bet: 1))],
            new PrizeOccasion(grantSource, source, sourceId), prizeGranter, dontUseParticleIds);

    /// <summary>Grants what a bank has saved up, each prize with its own multipliers and bet. The bank isn't emptied.</summary>
    public Task GrantPrizes(
        PrizeBank prizeBank, RewardGainSource grantSource, PrizeGranter? prizeGranter = null, string? source = null,
        string? sourceId = null) =>
        GrantTogether(prizeBank.Items, new PrizeOccasion(grantSource, source, sourceId), prizeGranter, dontUseParticleIds: null);

    public async Task GrantVirtualCurrencies(
        IReadOnlyDictionary<string, long> prizeDict, PrizeOccasion occasion, PrizeGranter? prizeGranter = null,
        Transform? origin = null, IReadOnlyList<string>? dontUseParticleIds = null)
    {
        if (prizeDict.Count == 0)
            return;

        player.AddVirtualCurrency(prizeDict);
        OnVcPrizesClaimed.Raise(prizeDict, occasion);

        // A mini-game may be gone by the time that its prizes are paid, and so may the board at the end of the game.
        PrizeGranter? effects = prizeGranter.Exists() ? prizeGranter : boardGranter;
        if (effects.Exists())
            await effects.GrantPrize(prizeDict, origin, dontUseParticleIds: dontUseParticleIds);
        OnVcPrizesClaimedAfterEffects.Raise(prizeDict);
    }

    /// <summary>Grants only the items that aren't currencies.</summary>
    /// <param name="level">The level for the currencies in gifts; by default, the player's.</param>
    public async Task GrantNonVCBundleItems(
        CatalogItem item, string? vcMultiplierId, PrizeOccasion occasion, PrizeGranter? prizeGranter = null, int? level = null)
    {
        OnNonVcPrizesGrantStarted.Raise();
        try
        {
            foreach (IBundleItem bundleItem in item.BundleItems.Concat(item.AdditionalRewards?.BundleItems ?? []).ToArray())
            {
                if (bundleItem is GiftBundle gift)
                    await GrantGift(gift, vcMultiplierId, occasion, prizeGranter, level);
                else if (bundleItem.Id != null && owners.TryGetValue(bundleItem.Id, out IBundleItemOwner? owner))
                    await owner.Receive(bundleItem, occasion);
            }
        }
        finally
        {
            OnNonVcPrizesGranted.Raise(occasion.Source, [item]);
        }
    }

    /// <summary>
    /// Corrects the balances after prizes that the server had paid before the player saw them: if the bank was read in between, it contains
    /// them twice now, and the counters may do so, too.
    /// </summary>
    /// <param name="bankWhenPaid">The <see cref="Player.virtualCurrency"/> of that moment.</param>
    public async Task CheckBank(Dictionary<string, long> bankWhenPaid)
    {
        if (player.virtualCurrency != bankWhenPaid)
            await router.TakeOverBalances(player);
    }

    /// <summary>
    /// Called before prizes are granted for which the game has asked a second time. The server may have paid them at the first try, and the bank may have
    /// been read since then. So it is read now, when it holds them in any case, and set back to what it was before them, which the player sees next.
    /// </summary>
    /// <param name="gained">What they bring, less what was paid for them.</param>
    public async Task HoldBack(IReadOnlyDictionary<string, long> gained)
    {
        try
        {
            await player.LoadVirtualCurrencies();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            router.Host.Report("Reading the bank before prizes are granted", failure);
            return;
        }

        player.HoldBack(gained);
        router.ShowBalances(player);
    }

    private async Task GrantTogether(
        IReadOnlyList<PrizeBankItem> prizes, PrizeOccasion occasion, PrizeGranter? prizeGranter,
        IReadOnlyList<string>? dontUseParticleIds)
    {
        var currencies = new Dictionary<string, long>();
        foreach ((CatalogItem item, string? multiplierId, int bet) in prizes)
        {
            foreach ((string code, long amount) in item.GetVcsPrizes(multiplierId, player.GetLevel(), bet))
                currencies[code] = currencies.GetValueOrDefault(code) + amount;
        }

        // The prizes are copied, because the caller may change the bank meanwhile.
        CatalogItem[] items = [.. prizes.Select(prize => prize.CatalogItem)];
        Func<Task>[] grants =
        [
            () => GrantVirtualCurrencies(currencies, occasion, prizeGranter, dontUseParticleIds: dontUseParticleIds),
            .. prizes.Select<PrizeBankItem, Func<Task>>(
                prize => () => GrantNonVCBundleItems(prize.CatalogItem, prize.VCMultiplierId, occasion, prizeGranter)),
        ];
        OnPrizesGrantStarted.Raise();
        try
        {
            await RunAll(grants);
        }
        finally
        {
            OnPrizesGranted.Raise(occasion.Source, items);
        }
    }

    /// <summary>Runs one after the other, even if some of them fail. The first failure is passed on at the end.</summary>
    private static async Task RunAll(Func<Task>[] grants)
    {
        Exception? first = null;
        foreach (Func<Task> grant in grants)
        {
            try
            {
                await grant();
            }
            catch (Exception failure) when (failure is not OperationCanceledException)
            {
                first ??= failure;
            }
        }

        if (first != null)
            ExceptionDispatchInfo.Throw(first);
    }
}
