using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>A season that is over: its prizes are offered at the next start, or behind the badge.</summary>
public sealed partial class SeasonPassManager
{
    private const string UNCLAIMED_REWARDS_POPUP_HEADER_TEXT = "Your Unclaimed Rewards";
    private const string UNCLAIMED_REWARDS_POPUP_BODY_TEXT = "The Event Ended While You Were Away, Claim Your Unclaimed Rewards";
    private const string COLLECT_BANK_POPUP_ID = "collectBankPass";
    private const string LAST_CHANCE_REWARDS_POPUP_HEADER_TEXT = "Enjoy Your Tickets Rewards";

    /// <summary>Seconds to wait for the result, because the clocks of game and server may differ a little.</summary>
    private const float FETCH_INTERVAL_DELAY_SEC = 2f;
    private const int MAX_RETRIES = 20;

    private CompletedSeasonPass? completedSeasonPass;

    /// <summary>The currencies in which the last season has saved.</summary>
    private IEnumerable<string> savings = [SP_BANK_CURRENCY_ID];

    /// <summary>The season was over when the game started. Its savings are then fixed, but the bank may have been read before.</summary>
    private bool wasOverAtStart;

    public bool HasCompletedSeasonPass() => completedSeasonPass != null && !IsRewardClaimFlowActive;

    string IFeature.LoadPhase => "seasonPassManager.Init";

    async Task IFeature.Load() => wasOverAtStart = await FetchCompletedSeasonPass();

    /// <summary>Returns the first of the popups in which the player collects the remaining prizes. The others follow by themselves.</summary>
    public async Task<PopUp?> RenderCompletedPopup()
    {
        if (!HasCompletedSeasonPass())
            return null;

        // Collecting begins here already, because a second press of the badge would collect everything twice.
        IDisposable hold = BeginCollecting();
        bool isCollecting = false;
        try
        {
            (PopUp? popup, isCollecting) = await RenderCompletedPopup(completedSeasonPass!, hold);
            return popup;
        }
        finally
        {
            if (!isCollecting)
                EndCollecting(hold);
        }
    }

    /// <summary>Returns the popup, and whether closing it collects the prizes and then ends the hold.</summary>
    private async Task<(PopUp? Popup, bool IsCollecting)> RenderCompletedPopup(CompletedSeasonPass season, IDisposable hold)
    {
        bool isGold = season.IsUserPremium || await HasTicket(PREMIUM_TICKET) || await HasTicket(LAST_CHANCE_TICKET);
        List<CatalogItem> prizes = FindPrizes(season, isPremium: false);
        if (isGold)
            prizes.AddRange(FindPrizes(season, isPremium: true));
        bool hasOnlySavings = prizes.Count == 0 && isGold && FindSavings(season) != null;
        if (prizes.Count == 0 && !hasOnlySavings)
            return (await RenderLastChance(season), false);

        if (await Frame.Router.popUps.FindAsync(hasOnlySavings ? COLLECT_BANK_POPUP_ID : COLLECT_PRIZES_POPUP_ID) is not RewardClaimPopup popup)
            return (null, false);

        await (hasOnlySavings ? RenderSavings(popup, season) : popup.Render(
            DescribePrizes(prizes, season), dynamicImages: season.DynamicImages, header: UNCLAIMED_REWARDS_POPUP_HEADER_TEXT,
            body: UNCLAIMED_REWARDS_POPUP_BODY_TEXT));
        popup.OnceClosed(() => Collect(season, prizes, isGold, hold).Forget("Collecting the prizes of a completed season"));
        ReportLeft(ANALYTICS_EVENT_END_REWARD_CLAIM_POPUP_OPENED, season, isGold);
        return (popup, true);
    }

    /// <returns>False as long as the server has no completed season.</returns>
    private async Task<bool> FetchCompletedSeasonPass()
    {
        try
        {
            CompletedSeasonPass? told = await CompletedSeasonPass.Fetch(Frame.Client, Frame.Catalog, Player.GetLevel());
            completedSeasonPass = told?.IsNotClaimable() == true ? null : told;
            savings = told?.Bank.Codes ?? savings;
            return told != null;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Frame.Host.Note($"Fetching the completed season failed: {failure.Message}");
            LiveopsEventHandler.SendErrorEvent("completed_season_pass_fetch_error", LiveopsID, failure.Message);
            return false;
        }
    }

    /// <summary>Called when the season ends while the player is playing.</summary>
    private async Task CompleteSeasonPass()
    {
        for (int i = 0; i < MAX_RETRIES && !await FetchCompletedSeasonPass(); i++)
            await Frame.Clock.Delay(FETCH_INTERVAL_DELAY_SEC, Frame.Router.UntilDestroyed);
        if (Event == null)
            EmptyBank();
        ShowCompleted();
    }

    /// <summary>Empties the honey pot, because its savings belong to the season that is over.</summary>
    private void EmptyBank()
    {
        foreach (string code in savings)
            Player.virtualCurrency[code] = 0;
    }

    /// <summary>Keeps the badge until everything is collected. The next season takes it over when it begins.</summary>
    private void ShowCompleted()
    {
        if (Event != null)
            return;

        if (completedSeasonPass == null)
        {
            HideBadge();
            return;
        }

        badge.Render(new Dictionary<string, object?> { ["id"] = SEASON_PASS });
        badge.Lock(isLocked: false);
        badge.ShowState(completedSeasonPass.IsUserPremium, areAllMissionsCompleted: false);
        badge.ToggleBadge(show: true, completedSeasonPass.ClaimableRewardsCounter is > 0 and var claimable ? claimable : 1);
    }

    private void OpenCompletedWithoutSeason()
    {
        if (Event == null && !Frame.UiEvents.IsBlocked)
            OpenCompleted().Forget("Collecting the prizes of a completed season");
    }

    private async Task OpenCompleted()
    {
        if (await RenderCompletedPopup() is { } popup)
            await Frame.Router.popUps.Open(popup);
    }

    /// <summary>Returns the prizes of grown leaves that weren't claimed.</summary>
    private List<CatalogItem> FindPrizes(CompletedSeasonPass season, bool isPremium) =>
        [.. season.GetClaimableRewards(isPremium).Select(FindPrize)];

    /// <summary>Returns the savings, which only players who have gone gold get; null when there are none.</summary>
    private CatalogItem? FindSavings(CompletedSeasonPass season)
    {
        Dictionary<string, uint> saved = season.Saved.Where(payout => payout.Value > 0).ToDictionary(payout => payout.Key, payout => (uint)payout.Value);
        if (saved.Count == 0)
            return null;

        // The savings are added to an empty prize, because they don't grow with the level.
        CatalogItem bank = Frame.Catalog.NewCatalogItemFromBundle(default);
        bank.AdditionalRewards = Frame.Catalog.NewCatalogItemFromBundle(new PrizeBundle { virtual_currencies = saved });
        return bank;
    }

    private Task RenderSavings(RewardClaimPopup popup, CompletedSeasonPass season) =>
        popup.Render(DescribePrizes([FindSavings(season)!], season), dynamicImages: season.DynamicImages);

    private async Task Collect(CompletedSeasonPass season, List<CatalogItem> prizes, bool isGold, IDisposable hold)
    {
        try
        {
            await Give(season, prizes, isGold);
            if (isGold)
                await Release();
            else if (await RenderLastChance(season) is { } offer)
                await Frame.Router.popUps.Open(offer);
        }
        finally
        {
            EndCollecting(hold);
        }
    }

    /// <summary>Grants the remaining prizes. The server decides by itself what is due, and pays first.</summary>
    private async Task Give(CompletedSeasonPass season, List<CatalogItem> prizes, bool isGold, bool isLastChance = false)
    {
        ReportLeft(ANALYTICS_EVENT_END_REWARD_CLAIM, season, isGold, isLastChance);
        Dictionary<string, long> bankBefore = Player.virtualCurrency;
        await Frame.Router.popUps.WithLoader(Frame.Client.GrantCompletedSeasonPass());
        foreach (Reward reward in season.FreeRewards.Where(season.IsGrown))
            reward.IsClaimed = true;
        await Frame.Prizes.GrantPrizes(prizes, season.GaeBase.VCMultipliersId, RewardGainSource.SeasonPass, source: SOURCE);
        if (isGold && FindSavings(season) is { } savings)
        {
            // Without other prizes, the savings were already in the first popup.
            if (prizes.Count > 0)
                await Frame.Router.popUps.Show<RewardClaimPopup>(COLLECT_BANK_POPUP_ID, popup => RenderSavings(popup, season));
            await Frame.Prizes.GrantPrizes([savings], season.GaeBase.VCMultipliersId, RewardGainSource.SeasonPass, source: SOURCE);
        }

        await Frame.Prizes.CheckBank(bankBefore);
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

        if (await offers.SetupSeasonPassLastChanceOffer(DescribePrizes(prizes, season)) is not { } popup)
        {
            LiveopsEventHandler.SendErrorEvent(
                "last_chance_offer_not_found", LiveopsID, "No shop item contains a SeasonPassLastChanceTicket bundle");

            // The badge mustn't lead to nothing. At the next start, the store may have an offer.
            completedSeasonPass = null;
            ShowCompleted();
            return null;
        }

        popup.OnDeactivateClose += Answer;
        ReportLastChance(season);
        return popup;

        void Answer(bool isCloseClick)
        {
            popup.OnDeactivateClose -= Answer;
            if (isCloseClick)
                Decline().Forget("Ending a season");
            else
                SendEvent(ANALYTICS_ACTIVATE_BUTTON_CLICKED, season, ("source", "last_chance"));
        }
    }

    /// <summary>
    /// Completes the season when the player declines the offer, so that it doesn't come again. A player who can't pay yet is asked another
    /// time.
    /// </summary>
    private async Task Decline()
    {
        await Frame.Client.CompleteSeasonPass();
        await Release();
    }

    /// <summary>Grants the golden prizes when the last-chance ticket is bought.</summary>
    private async Task CollectLastChance()
    {
        if (completedSeasonPass is not { } season)
            return;

        IDisposable hold = BeginCollecting();
        try
        {
            SendEvent(ANALYTICS_COMPLETE_ACTIVATE, season, ("source", "last_chance"));
            List<CatalogItem> prizes = FindPrizes(season, isPremium: true);
            ReportLeft(ANALYTICS_EVENT_END_REWARD_CLAIM_POPUP_OPENED, season, isGold: true, isLastChance: true);
            if (prizes.Count > 0)
                await ShowPrizes(prizes, season, LAST_CHANCE_REWARDS_POPUP_HEADER_TEXT);
            else
                await Frame.Router.popUps.Show<RewardClaimPopup>(COLLECT_BANK_POPUP_ID, popup => RenderSavings(popup, season));
            await Give(season, prizes, isGold: true, isLastChance: true);
            await Release();
        }
        finally
        {
            EndCollecting(hold);
        }
    }

    /// <summary>Closes the completed season, and looks for an older one that a long absence may have left.</summary>
    private async Task Release()
    {
        completedSeasonPass = null;
        await FetchCompletedSeasonPass();
        ShowCompleted();
    }

    private IDisposable BeginCollecting()
    {
        IsRewardClaimFlowActive = true;
        Frame.UiEvents.AddBlocker(this);
        return Frame.Router.popUps.Hold();
    }

    private void EndCollecting(IDisposable hold)
    {
        IsRewardClaimFlowActive = false;
        Frame.UiEvents.RemoveBlocker(this);
        hold.Dispose();
    }
}
