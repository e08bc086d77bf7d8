using System.Globalization;
using Kestrane.Ombrix;
using Kestrane.Tolvik;
using Notification = Kestrane.Tolvik.Notification;
using Notifications = Kestrane.Ombrix.Notifications;

namespace Kestrane.Tarnhold;

/// <summary>Counts raids on the player: updates the coins, shields and buildings at once, and shows a notification when there is time.</summary>
internal sealed class IncomingRaids(
    NotificationManager notifications, Player player, IslandsManager islands, Revenge revenge, TurnManager turns,
    NewsManager news, TriggerEventsManager triggers, GameHost host) : IFeature, IDisposable
{
    /// <summary>A turn takes longer than this. After an older raid, a turn may therefore have brought a shield.</summary>
    private const double SECONDS_OF_LATE_NEWS = 3;

    /// <summary>The server's times are in whole seconds, so the order of two moments that are closer than this is uncertain.</summary>
    private const double SECONDS_OF_DOUBT = 2;

    private Router router = null!;
    private Notifications toasts = null!;
    private DateTime bankRead;

    void IFeature.Init() => player.OnBankRead += () => bankRead = player.ServerTime;

    public void OnSceneLoaded(Router router)
    {
        this.router = router;
        toasts = router.Put(Place.Toast, "raidToasts", new NotificationsLayout());
        CardsView[] coveringPages = [.. router.SceneObject.GetAllBelow<CardsView>()];
        toasts.isCovered = () => router.popUps.OpenPopupsAmount > 0 || router.IsCovered
            || Array.Exists(coveringPages, page => page.SceneObject.IsActiveInScene);
        toasts.canShow = () => router.popUps.IsQuiet && !toasts.isCovered();
        router.menuTabs.OnTabSelected.Add(tab => router.Move(toasts, Place.ToastOn(tab.id)));
        foreach (NotificationDictionary row in toasts.notificationDictionary)
            row.notification.OnAnswer += Answer;
        toasts.Show();
        if (player.IsInTutorial)
            toasts.Render();
        else
            triggers.OnAppLoadEventEnd += BeginToTell;
        notifications.OnNotificationReceived += Take;
    }

    public void Dispose() => triggers.OnAppLoadEventEnd -= BeginToTell;

    /// <summary>Notifications wait for the popups of the start, which would cover them.</summary>
    private void BeginToTell()
    {
        triggers.OnAppLoadEventEnd -= BeginToTell;
        if (news.Absence is { } told && notifications.TellsOfRaids)
            toasts.ShowNotification(told);
        toasts.Render();
    }

    /// <summary>Leads the player to the island if a building was broken, and to the news after an absence; otherwise prepares the revenge.</summary>
    private void Answer(Dictionary<string, object?> raid)
    {
        if (raid.ContainsKey("held"))
            news.Show();
        else if (raid.GetValueOrDefault("blocked") is false)
            LeadToRuins();
        else
            revenge.OpponentId = raid.GetValueOrDefault("id") as string;
    }

    private void LeadToRuins()
    {
        // Opening the page selects a broken building by itself.
        if (router.islandPage.isPageShowen)
            router.islandPage.SelectCheapestItem();
        else
            router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!.Select(dummyClick: true);
    }

    private void Take(Notification notification, NotificationProcessType processType) =>
        TakeAfterTreasure(notification, processType == NotificationProcessType.IgnorePlayerBalance).Forget("Counting another player's raid");

    /// <summary>Counts a raid only after the running turn has paid out, because a shield that the turn has brought may have stopped it.</summary>
    private async Task TakeAfterTreasure(Notification notification, bool isCounted)
    {
        Dictionary<string, long> bank = player.virtualCurrency;
        await host.Clock.WaitWhile(() => turns.IsPaying && router.Exists());

        // If the bank was read again meanwhile, it includes the raid already.
        Take(notification, isCounted || bank != player.virtualCurrency);
    }

    private void Take(Notification notification, bool isCounted)
    {
        if (notification.Code is not (NotificationId.Steal or NotificationId.Attack))
            return;

        // A late notification may be about a raid that the bank includes already. If that is uncertain, the bank is read again.
        double unread = (Dates.ReadServerDate($"{notification.Data["server_time"]}") - bankRead).TotalSeconds;
        if (!isCounted && unread < SECONDS_OF_DOUBT)
        {
            isCounted = true;
            turns.Settle();
        }

        if (notification.Code == NotificationId.Steal)
            TakeSteal(notification.Data, isCounted);
        else
            TakeAttack(notification.Data, isCounted);

        if (notifications.TellsOfRaids)
            toasts.ShowNotification(new(notification.Data) { ["notification_code"] = notification.Code });
    }

    private void TakeSteal(Dictionary<string, object?> raid, bool isCounted)
    {
        long amount = Convert.ToInt64(raid["amount"], CultureInfo.InvariantCulture);
        if (!isCounted)
        {
            player.ReduceCoins(amount);
            router.topPanel.coins.DecreaseValue(amount, 1);
        }
        Report("Steal_notifaction", raid, ("amount", amount));
    }

    private void TakeAttack(Dictionary<string, object?> raid, bool isCounted)
    {
        if (raid["blocked"] is true)
        {
            if (!isCounted)
            {
                player.ReduceShield(1);
                router.topPanel.shields.AnimateShield(false);

                // Before this late notification, the game may have had no room for a shield that the server could add.
                if ((player.ServerTime - Dates.ReadServerDate($"{raid["server_time"]}")).TotalSeconds > SECONDS_OF_LATE_NEWS)
                    turns.SettleSoon();
            }
        }
        else if (player.island!.FindPlayerItem($"{raid["itemId"]}") is { } building)
        {
            building.BreakItem(raid, player.DefaultAvatar);
            router.islandPage.RefreshItems(islands.GetPlayerIslandItemList());
        }
        Report("Attacked_notifaction", raid, ("blocked", $"{raid["blocked"]}"), ("itemId", raid.GetValueOrDefault("itemId")));
    }

    private static void Report(string name, Dictionary<string, object?> raid, params IEnumerable<(string Key, object? Value)> details) =>
        Send("notifications", name,
        [
            .. new[] { "name", "avatar", "server_time", "user_id", "opponent_type" }.Select(key => (key, raid.GetValueOrDefault(key))),
            .. details,
        ]);
}
