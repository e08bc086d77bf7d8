using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>
/// Prizes that the server has paid and the player hasn't seen: the game ended before it could show them, or an island has just brought
/// them. Features show their own prizes. Packs and boosters that are left over are opened here, once the board is quiet.
/// </summary>
public sealed class MissedPrizes : IFeature, IDisposable
{
    private readonly Client client;
    private readonly Player player;
    private readonly Catalog catalog;
    private readonly PrizeManager prizes;
    private readonly GaeBars claims;
    private readonly LevelChange levels;
    private readonly GameHost host;
    private readonly HashSet<string> seen = [], toldAtStart = [];
    private List<WaitingPrize> waiting = [];

    /// <summary>The tickets that waited at the start. One that comes later may be about to be used by its feature.</summary>
    private WaitingPrize[] tickets = [];
    private Task reading = Task.CompletedTask;
    private bool isOutdated = true;

    /// <summary>True from a new level until the bank is read: its amounts lack what the island has brought.</summary>
    private bool isBankOutdated;
    private Router router = null!;

    public MissedPrizes(Client client, Player player, Catalog catalog, PrizeManager prizes, GaeBars claims, LevelChange levels, GameHost host)
    {
        (this.client, this.player, this.catalog, this.prizes, this.claims, this.levels, this.host) =
            (client, player, catalog, prizes, claims, levels, host);
        levels.OnLevelSaved += LookAgain;
        player.OnBankRead += BankRead;
    }

    public async Task Load()
    {
        if (player.IsInTutorial)
            return;

        await Read();
        CountUntold();
        tickets = [.. waiting.Where(prize => prize.Source == WaitingSources.TICKET)];
    }

    public void OnSceneLoaded(Router router)
    {
        this.router = router;
        router.popUps.ContinueWithAfterEvent(EventType.AppLoad, () => UseTickets().Forget("Using the packs and boosters that are left over"));
    }

    public void Dispose()
    {
        levels.OnLevelSaved -= LookAgain;
        player.OnBankRead -= BankRead;
    }

    /// <summary>The oldest paid prize from that source. Waits until the server's list is up to date.</summary>
    public async Task<WaitingPrize?> Find(string source)
    {
        await Read();
        return waiting.Find(prize => Waits(prize, source));
    }

    /// <summary>Like <see cref="Find"/>, but from the server's last answer, without a new call.</summary>
    public bool IsWaiting(string source) => waiting.Exists(prize => Waits(prize, source));

    /// <summary>How many of that item the server has given with prizes that the player hasn't seen.</summary>
    public async Task<int> CountItems(string itemId)
    {
        await Read();
        return waiting.Where(prize => prize.IsPaid && !seen.Contains(prize.Id))
            .SelectMany(prize => catalog.Unwrap(MakeItem(prize), bet: 1)).Sum(part => part.Item.CountBundled(itemId));
    }

    /// <summary>Whether the server's last answer lists a prize for that level that is paid only once the player is told of it.</summary>
    public bool IsOwed(string source, int level) => waiting.Exists(prize => prize.Source == source && prize.Level == level && !prize.IsPaid);

    /// <summary>Shows prizes that the last game ended before showing, in a popup of their own.</summary>
    /// <param name="table">The table of the prizes' reports.</param>
    public void TellAtStart(Router router, string source, string popup, RewardGainSource gainSource, string table)
    {
        toldAtStart.UnionWith(waiting.Where(prize => Waits(prize, source)).Select(prize => prize.Id));
        CountUntold();
        router.ShowBalances(player);
        router.popUps.ContinueWithAfterEvent(
            EventType.AppLoad, () => Tell(source, popup, gainSource, table).Forget($"Telling what has come from {source}"));
    }

    /// <summary>Leaves prizes that popups are about to show out of the counters, although the bank includes them.</summary>
    public void HideUntold()
    {
        CountUntold();
        router.ShowBalances(player);
    }

    /// <summary>
    /// Grants a prize whose currencies the bank includes already, also those in gifts: they are subtracted, and credited again as they fly in.
    /// If some of them are spent, the balances stay as they are.
    /// </summary>
    public async Task Give(WaitingPrize prize, RewardGainSource gainSource, string source)
    {
        // The bank is read on the way to the next island, but the player may go back to the old board first.
        if (isBankOutdated)
            await player.LoadVirtualCurrencies().WhenOver();

        Strike(prize);
        CatalogItem item = MakeItem(prize);
        Dictionary<string, long> paid = CountCurrencies(prize);
        if (paid.All(amount => player.GetCurrency(amount.Key) >= amount.Value))
        {
            player.HoldBack(paid);
            HideUntold();
            await prizes.GrantPrizes(item, prize.MultipliersId, gainSource, source: source, level: prize.Level);
            return;
        }

        HideUntold();
        await prizes.GrantNonVCBundleItems(item, prize.MultipliersId, new PrizeOccasion(gainSource, source), level: prize.Level);
        if (item.GetBundleItemByType("Gift") != null)
            await router.TakeOverBalances(player);
    }

    /// <summary>Marks the prize as seen, on the server too.</summary>
    public void Strike(WaitingPrize prize)
    {
        if (seen.Add(prize.Id))
            client.StrikeWaitingPrizes(prize.Id).Forget("Telling that a prize was seen");
    }

    /// <summary>Marks prizes as seen that have arrived just now and are being shown.</summary>
    public void Strike(params string[] ids)
    {
        seen.UnionWith(ids);
        client.StrikeWaitingPrizes(ids).Forget("Telling that prizes were seen");
    }

    public CatalogItem MakeItem(WaitingPrize prize) => catalog.NewCatalogItemFromBundle(prize.Prize);

    private async Task Tell(string source, string popup, RewardGainSource gainSource, string table)
    {
        while (await Find(source) is { } prize)
        {
            await WaitForQuietBoard();
            await claims.Show(
                PrizeManager.CreatePrizesDictionary([MakeItem(prize)], prize.Level, prize.MultipliersId, setValue: true, includeGiftPrizes: true),
                popupId: popup);
            await Give(prize, gainSource, table);
        }
    }

    private Task WaitForQuietBoard() => host.Clock.WaitWhile(() => !router.IsQuiet, router.UntilDestroyed);

    private void CountUntold() => player.Untold = waiting
        .Where(prize => Waits(prize, WaitingSources.RUSH) || (toldAtStart.Contains(prize.Id) && !seen.Contains(prize.Id)))
        .SelectMany(CountCurrencies)
        .GroupBy(amount => amount.Key, amount => amount.Value).ToDictionary(amounts => amounts.Key, amounts => amounts.Sum());

    private Dictionary<string, long> CountCurrencies(WaitingPrize prize) =>
        PrizeManager.CountCurrencies(
        catalog.Unwrap(MakeItem(prize), bet: 1).Select(part => part.Item), prize.Level, prize.MultipliersId);

    private bool Waits(WaitingPrize prize, string source) => prize.Source == source && prize.IsPaid && !seen.Contains(prize.Id);

    private void BankRead()
    {
        isBankOutdated = false;
        CountUntold();
    }

    private void LookAgain()
    {
        isOutdated = isBankOutdated = true;
        Read().Forget("Asking for what an island has brought");
    }

    private Task Read()
    {
        if (reading.IsCompleted && isOutdated)
            reading = Fetch();
        return reading;
    }

    /// <summary>Never throws. After a failure the list is outdated, so the next call of <see cref="Read"/> fetches it again.</summary>
    private async Task Fetch()
    {
        try
        {
            isOutdated = false;
            waiting = await client.GetWaitingPrizes();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            isOutdated = true;
            host.Note($"What waits for the player can't be read: {failure.Message}");
        }
    }

    private async Task UseTickets()
    {
        foreach (CatalogItem ticket in tickets.Select(MakeItem))
        {
            await WaitForQuietBoard();
            await prizes.GrantNonVCBundleItems(ticket, vcMultiplierId: null, new PrizeOccasion(RewardGainSource.Pack));
        }
    }
}
