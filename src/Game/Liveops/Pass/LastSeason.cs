using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The season that is over: its prizes are offered at the next start, or behind the badge.</summary>
internal sealed class LastSeason(
    EventFrame frame, SeasonPassManager manager, GoldenTicket ticket, PassPrizes passPrizes, PassReports reports, FeatureOffers offers,
    GemPrices worth)
{
    private const string UNCLAIMED_REWARDS_POPUP_HEADER_TEXT = "Your Unclaimed Rewards";
    private const string UNCLAIMED_REWARDS_POPUP_BODY_TEXT = "The Event Ended While You Were Away, Claim Your Unclaimed Rewards";
    private const string COLLECT_BANK_POPUP_ID = "collectBankPass";
    private const string LAST_CHANCE_REWARDS_POPUP_HEADER_TEXT = "Enjoy Your Tickets Rewards";

    /// <summary>
    /// Seconds to wait for the result, because the clocks of game and server may differ a little. The server would still answer with an older season.
    /// </summary>
    private const float FETCH_INTERVAL_DELAY_SEC = 2f;
    private const int MAX_RETRIES = 20;

    /// <summary>The currencies in which the last season has saved.</summary>
    private IEnumerable<string> savings = [Currencies.PASS_SAVINGS];

    /// <summary>Null when nothing is left to collect or to buy.</summary>
    public CompletedSeasonPass? Pass { get; private set; }

    public bool CanBeCollected => Pass != null && !passPrizes.IsHandingOut;

    /// <returns>False as long as the server has no completed season.</returns>
    public async Task<bool> Fetch()
    {
        try
        {
            CompletedSeasonPass? told = await CompletedSeasonPass.Fetch(frame.Client, frame.Catalog, frame.Player.GetLevel());
            Pass = told?.IsNotClaimable() == true ? null : told;
            savings = told?.Bank.Codes ?? savings;
            return told != null;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            frame.Host.Note($"Fetching the completed season failed: {failure.Message}");
            LiveopsEventHandler.SendErrorEvent("completed_season_pass_fetch_error", manager.LiveopsID, failure.Message);
            return false;
        }
    }

    /// <summary>Called when the season ends while the player is playing.</summary>
    public async Task Complete()
    {
        int attempts = 0;
        do
            await frame.Clock.Delay(FETCH_INTERVAL_DELAY_SEC, frame.Router.UntilDestroyed);
        while (!await Fetch() && ++attempts < MAX_RETRIES);
        if (manager.Event == null)
            EmptyBank();
        manager.ShowLastSeason();
    }

    public async Task Open()
    {
        if (await Render() is { } popup)
            await frame.Router.popUps.Open(popup);
    }

    /// <summary>Returns the first of the popups in which the player collects the remaining prizes. The others follow by themselves.</summary>
    public async Task<PopUp?> Render()
    {
        if (!CanBeCollected)
            return null;

        // Collecting begins here already, because a second press of the badge would collect everything twice.
        IDisposable hold = passPrizes.Begin();
        bool isCollecting = false;
        try
        {
            (PopUp? popup, isCollecting) = await Render(Pass!, hold);
            return popup;
        }
        finally
        {
            if (!isCollecting)
                passPrizes.End(hold);
        }
    }

    /// <summary>Grants the golden prizes when the last-chance ticket is bought.</summary>
    public async Task CollectLastChance()
    {
        if (Pass is not { } season)
            return;

        IDisposable hold = passPrizes.Begin();
        try
        {
            reports.Send(PassReports.ANALYTICS_COMPLETE_ACTIVATE, season, ("source", "last_chance"));
            List<CatalogItem> prizes = FindPrizes(season, isPremium: true);
            reports.ReportLeft(PassReports.ANALYTICS_EVENT_END_REWARD_CLAIM_POPUP_OPENED, season, isGold: true, isLastChance: true);
            if (prizes.Count > 0)
                await passPrizes.Show(prizes, season, LAST_CHANCE_REWARDS_POPUP_HEADER_TEXT);
            else
                await frame.Router.popUps.Show<RewardClaimPopup>(COLLECT_BANK_POPUP_ID, popup => RenderSavings(popup, season));
            await Give(season, prizes, isGold: true, isLastChance: true);
            await Release();
        }
        finally
        {
            passPrizes.End(hold);
        }
    }

    /// <summary>Returns the popup, and whether closing it collects the prizes and then ends the hold.</summary>
    private async Task<(PopUp? Popup, bool IsCollecting)> Render(CompletedSeasonPass season, IDisposable hold)
    {
        bool isGold = season.IsUserPremium || await ticket.IsOwned(GoldenTicket.PREMIUM_TICKET)
            || await ticket.IsOwned(GoldenTicket.LAST_CHANCE_TICKET);
        List<CatalogItem> prizes = FindPrizes(season, isPremium: false);
        if (isGold)
            prizes.AddRange(FindPrizes(season, isPremium: true));
        bool hasOnlySavings = prizes.Count == 0 && isGold && FindSavings(season) != null;
        if (prizes.Count == 0 && !hasOnlySavings)
            return (await RenderLastChance(season), false);

        string id = hasOnlySavings ? COLLECT_BANK_POPUP_ID : PassPrizes.COLLECT_PRIZES_POPUP_ID;
        if (await frame.Router.popUps.FindAsync(id) is not RewardClaimPopup popup)
            return (null, false);

        await (hasOnlySavings ? RenderSavings(popup, season) : popup.Render(
            passPrizes.Describe(prizes, season), dynamicImages: season.DynamicImages, header: UNCLAIMED_REWARDS_POPUP_HEADER_TEXT,
            body: UNCLAIMED_REWARDS_POPUP_BODY_TEXT));
        popup.OnceClosed(() => Collect(season, prizes, isGold, hold).Forget("Collecting the prizes of a completed season"));
        reports.ReportLeft(PassReports.ANALYTICS_EVENT_END_REWARD_CLAIM_POPUP_OPENED, season, isGold);
        return (popup, true);
    }

    /// <summary>Empties the honey pot, because its savings belong to the season that is over.</summary>
    private void EmptyBank()
    {
        foreach (string code in savings)
            frame.Player.virtualCurrency[code] = 0;
    }

    /// <summary>Returns the prizes of grown leaves that weren't claimed.</summary>
    private List<CatalogItem> FindPrizes(CompletedSeasonPass season, bool isPremium) =>
        [.. season.GetClaimableRewards(isPremium).Select(passPrizes.Find)];

    /// <summary>Returns the savings, which only players who have gone gold get; null when there are none.</summary>
    private CatalogItem? FindSavings(CompletedSeasonPass season)
    {
        Dictionary<string, uint> saved = season.Saved.Where(payout => payout.Value > 0)
            .ToDictionary(payout => payout.Key, payout => (uint)payout.Value);
        if (saved.Count == 0)
            return null;

        // The savings are added to an empty prize, because they don't grow with the level.
        CatalogItem bank = frame.Catalog.NewCatalogItemFromBundle(default);
        bank.AdditionalRewards = frame.Catalog.NewCatalogItemFromBundle(new PrizeBundle { virtual_currencies = saved });
        return bank;
    }

    private Task RenderSavings(RewardClaimPopup popup, CompletedSeasonPass season) =>
        popup.Render(passPrizes.Describe([FindSavings(season)!], season), dynamicImages: season.DynamicImages);

    private async Task Collect(CompletedSeasonPass season, List<CatalogItem> prizes, bool isGold, IDisposable hold)
    {
        try
        {
            await Give(season, prizes, isGold);
            if (isGold)
                await Release();
            else if (await RenderLastChance(season) is { } offer)
                await frame.Router.popUps.Open(offer);
        }
        finally
        {
            passPrizes.End(hold);
        }
    }

    /// <summary>Grants the remaining prizes. The server decides by itself what is due, and pays first.</summary>
    private async Task Give(CompletedSeasonPass season, List<CatalogItem> prizes, bool isGold, bool isLastChance = false)
    {
        reports.ReportLeft(PassReports.ANALYTICS_EVENT_END_REWARD_CLAIM, season, isGold, isLastChance);
        Dictionary<string, long> bankBefore = frame.Player.virtualCurrency;
        await frame.Router.popUps.WithLoader(frame.Client.GrantCompletedSeasonPass());
        foreach (Reward reward in season.FreeRewards.Where(season.IsGrown))
            reward.IsClaimed = true;
        await passPrizes.Grant(prizes, season);
        if (isGold && FindSavings(season) is { } savings)
        {
            // Without other prizes, the savings were already in the first popup.
            if (prizes.Count > 0)
                await frame.Router.popUps.Show<RewardClaimPopup>(COLLECT_BANK_POPUP_ID, popup => RenderSavings(popup, season));
            await passPrizes.Grant([savings], season);
        }

        await frame.Prizes.CheckBank(bankBefore);
    }

    /// <summary>Offers gold for the last time, with all prizes that it would still bring.</summary>
    private async Task<PopUp?> RenderLastChance(CompletedSeasonPass season)
    {
        List<CatalogItem> prizes = FindPrizes(season, isPremium: true);
        if (FindSavings(season) is { } savings)
            prizes.Add(savings);
        if (prizes.Count == 0)
        {
            await Release();
            return null;
        }

        long price = await offers.FindLastChancePrice();
        if (price > worth.Of(season.Saved) + season.GetClaimableRewards(isPremium: true)
            .Sum(reward => worth.Of(reward.Bundle, reward.BackupBundle, season.GaeBase.VCMultipliersId)))
        {
            await Decline();
            return null;
        }

        if (await offers.SetupSeasonPassLastChanceOffer(passPrizes.Describe(prizes, season)) is not { } popup)
        {
            LiveopsEventHandler.SendErrorEvent(
                "last_chance_offer_not_found", manager.LiveopsID, "No shop item contains a SeasonPassLastChanceTicket bundle");

            // The badge mustn't lead to nothing. At the next start, the store may have an offer.
            Pass = null;
            manager.ShowLastSeason();
            return null;
        }

        popup.OnDeactivateClose += Answer;
        reports.ReportLastChance(season);
        return popup;

        void Answer(bool isCloseClick)
        {
            popup.OnDeactivateClose -= Answer;
            if (isCloseClick)
                Decline().Forget("Ending a season");
            else
                reports.Send(PassReports.ANALYTICS_ACTIVATE_BUTTON_CLICKED, season, ("source", "last_chance"));
        }
    }

    /// <summary>
    /// Completes the season when the player declines the offer, or it would be a bad one, so that it doesn't come again. A player who can't pay
    /// yet is asked another time.
    /// </summary>
    private async Task Decline()
    {
        await frame.Client.CompleteSeasonPass();
        await Release();
    }

    /// <summary>Closes the completed season, and looks for an older one that a long absence may have left.</summary>
    private async Task Release()
    {
        Pass = null;
        await Fetch();
        manager.ShowLastSeason();
    }
}
