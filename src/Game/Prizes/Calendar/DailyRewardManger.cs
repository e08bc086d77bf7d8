using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// The calendar that greets the player on the board, once a day. One call to the server pays the day's present and, where one
/// is due, the month's gift; both are credited here when their popups close.
/// </summary>
public sealed class DailyRewardManger : IFeature
{
    private const string DAILY_REWARD_POPUP_ID = "dailyRewardPopup";
    private const string DAILY_GIFT_POPUP_ID = "dailyGiftPopup";
    private const string dailyRewardsStartingLevel = "daily_rewards_starting_level";
    private const string DAILY_REWARDS_ITEM_CLASS_KEY = "daily_rewards_item_class";
    private const string MISSION_LOGIN_DAYS = "login_days";
    private const string GRANTING_NON_VC_REWARDS_FAILED = "granting_non_vc_rewards_failed";

    /// <summary>An answer that comes at once needs no loading popup.</summary>
    private const float GRACE_SECONDS = 0.5f;

    private readonly Client client;
    private readonly Player player;
    private readonly Catalog catalog;
    private readonly TitleData titleData;
    private readonly PrizeManager prizeManager;
    private readonly GameHost host;
    private Router router = null!;
    private DailyRewards? dailyRewards;

    /// <summary>The balances when the server paid. One call pays both the present and the gift.</summary>
    private Dictionary<string, long> bankWhenPaid = [];

    /// <summary>The calendar opens only at the player's first visit to the board; later it would be in the way.</summary>
    private bool IsFirstVisit => router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME) is { counterSelected: 1 };

    public DailyRewardManger(
        Client client, Player player, Catalog catalog, TitleData titleData, PrizeManager prizeManager, GameHost host)
    {
        this.client = client;
        this.player = player;
        this.catalog = catalog;
        this.titleData = titleData;
        this.prizeManager = prizeManager;
        this.host = host;
    }

    string IFeature.LoadPhase => "dailyRewardManger.Init";

    /// <summary>Loads the calendar for players whose level is high enough. If that fails, the game goes on without it.</summary>
    public async Task Load()
    {
        if (FindItemClass() is not { } itemClass)
            return;

        try
        {
            var calendar = new DailyRewards(client, player, catalog, itemClass, host);
            await calendar.FetchAll();
            dailyRewards = calendar;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Report("There is no calendar today", failure);
        }
    }

    public void OnSceneLoaded(Router router) => this.router = router;

    /// <summary>Whether the next day brings a present, also to players whose first one is still to come.</summary>
    public bool HasPresentTomorrow => FindItemClass() is { } itemClass && catalog.Items.Any(item => item.ItemClass == itemClass);

    public bool IsRewardWeekly() => IsFirstVisit && dailyRewards is { IsWeeklyGift: true };

    public bool IsRewardMonthly() => IsFirstVisit && dailyRewards is { IsMonthlyGift: true };

    /// <summary>The calendar's popup, ready to be opened. The popups that follow it wait until the present is paid.</summary>
    public async Task<PopUp?> RenderDailyRewardPopup()
    {
        DailyRewards calendar = dailyRewards!;
        calendar.SendEvent("rewards_calendar_popped");
        calendar.UpdateDailyRewardsData();
        if (await router.popUps.FindAsync(DAILY_REWARD_POPUP_ID) is not DailyRewardPopup popup)
            return null;

        if (calendar.IsReturn)
            popup.Welcome();
        popup.Render(
            new DailyGiftData(calendar.WeeklyIndexId, [.. calendar.Weekly.Select(item => item.Prizes)], [.. calendar.Weekly.Select(item => item.Id)]),
            new DailyGiftData(calendar.MonthlyIndexId, [.. calendar.Monthly.Select(item => item.Prizes)],
                [.. calendar.Monthly.Select(item => item.Id)]),
            calendar.IsMonthlyGift, router.prizeGranter);

        router.popUps.Pause("");
        return popup
            .WhileOpen(popup.OnClick, () => calendar.SendEvent("rewards_calendar_clicked"))
            .OnceClosed(() => GiveWeeklyPrize(calendar).Forget("Giving the prizes of the daily calendar"));
    }

    /// <summary>The popup of the month's gift, ready to be opened. The popups that follow it wait until the gift is paid.</summary>
    public async Task<PopUp?> RenderDailyGiftPopup()
    {
        DailyRewards calendar = dailyRewards!;
        if (calendar.TodaysGift is not { } gift || await router.popUps.FindAsync(DAILY_GIFT_POPUP_ID) is not GiftPopup popup)
            return null;

        Dictionary<string, object?> prizes = PrizeManager.CreatePrizesDictionary(
            [gift.CatalogItem], player.GetLevel(), calendar.VCMultipliersId, setValue: true, includeGiftPrizes: true);
        int place = calendar.Monthly.ToList().IndexOf(gift);
        await popup.Render(prizes, (GiftPopup.GiftEnum)Math.Min(place, (int)GiftPopup.GiftEnum.FourthGift));

        router.popUps.Pause("");
        return popup.OnceClosed(() => GiveMonthlyPrize(calendar, gift).Forget("Giving the month's gift"));
    }

    /// <summary>Returns null while the player's level is too low for the calendar.</summary>
    private string? FindItemClass() => player.GetLevel() < titleData.GetDeserializedValue<int>(dailyRewardsStartingLevel)
        ? null
        : titleData.GetDeserializedValue<string>(DAILY_REWARDS_ITEM_CLASS_KEY);

    private async Task GiveWeeklyPrize(DailyRewards calendar)
    {
        try
        {
            DailyRewardItem? present = calendar.TodaysPresent;
            bankWhenPaid = player.virtualCurrency;
            if (present != null)
                player.AddVirtualCurrency(GetCurrencies(present));

            if (!await Grant(calendar))
                return;

            player.OnMissionUpdate(MISSION_LOGIN_DAYS, 1, 0);
            calendar.SendEvent("rewards_calendar_weekly_granted", present);
            if (present != null)
                await GrantNonVCBundleItems(calendar, present);
            await prizeManager.CheckBank(bankWhenPaid);
        }
        finally
        {
            router.popUps.Continue();
        }
    }

    private async Task GiveMonthlyPrize(DailyRewards calendar, DailyRewardItem gift)
    {
        try
        {
            calendar.TakeGift();
            Dictionary<string, long> currencies = GetCurrencies(gift);
            player.AddVirtualCurrency(currencies);
            calendar.SendEvent("rewards_calendar_monthly_granted", gift);
            await router.prizeGranter.GrantPrize(currencies);
            await GrantNonVCBundleItems(calendar, gift);
            await prizeManager.CheckBank(bankWhenPaid);
        }
        finally
        {
            router.popUps.Continue();
        }
    }

    /// <summary>False when the server hasn't given anything; then the balances are loaded again.</summary>
    private async Task<bool> Grant(DailyRewards calendar)
    {
        try
        {
            await router.popUps.WithLoader(calendar.Grant, GRACE_SECONDS);
            return true;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            // The failure was reported. The calendar opens again at the next start.
            await router.TakeOverBalances(player);
            return false;
        }
    }

    private async Task GrantNonVCBundleItems(DailyRewards calendar, DailyRewardItem item)
    {
        try
        {
            await prizeManager.GrantNonVCBundleItems(
                item.CatalogItem, calendar.VCMultipliersId, new PrizeOccasion(RewardGainSource.DailyRewards));
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Report($"Giving what else is in \"{item.CatalogItem.ItemId}\"", failure);
            calendar.SendEvent(GRANTING_NON_VC_REWARDS_FAILED, item, failure.Message);
        }
    }

    private static Dictionary<string, long> GetCurrencies(DailyRewardItem item) =>
        item.Prizes.Where(prize => prize.Value is long).ToDictionary(prize => prize.Key, prize => (long)prize.Value!);
}
