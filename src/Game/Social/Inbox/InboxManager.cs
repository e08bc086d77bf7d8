using System.Globalization;
using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Shows the inbox, and passes each tapped entry to the manager for its type.</summary>
internal sealed class InboxManager(
    MainMenuManager mainMenuManager, Client client, Player player, Managers managers, CardsCollection cards, GameHost host) : IFeature, IDisposable
{
    private const string INBOX_POPUP = "InboxPopup";

    private readonly Inbox inbox = new(client, host);

    private Dictionary<string, IInboxPayloadManager> payloadManagers = [];
    private Dictionary<string, InboxPayloadProvider> payloadProviders = [];
    private Router router = null!;
    private Task opening = Task.CompletedTask;

    /// <summary>Raised when the player closes the inbox. All entries are marked as seen by then.</summary>
    public event Action? OnInboxPopupClosed;

    /// <summary>Raised with the name and details of a report. The album sends it.</summary>
    public event Action<string, IReadOnlyDictionary<string, string>>? OnInboxDataEvent;

    string IFeature.LoadPhase => "inboxManager.FetchAndPopulate";

    public Task Load()
    {
        payloadManagers = managers.All<IInboxPayloadManager>().ToDictionary(manager => manager.PayloadType);
        payloadProviders = payloadManagers.ToDictionary(entry => entry.Key, entry => entry.Value.PayloadProvider);
        foreach (IInboxPayloadManager manager in payloadManagers.Values)
            manager.RemoveItem += RemoveItem;
        cards.IsInPost = HoldsCard;
        return FetchAndPopulate();
    }

    public void OnSceneLoaded(Router router)
    {
        this.router = router;
        mainMenuManager.OnInboxClicked += OpenInboxPopup;
        ShowNews();
    }

    public void Dispose() => mainMenuManager.OnInboxClicked -= OpenInboxPopup;

    /// <summary>Loads the inbox. A failed request is only logged, and the old entries stay.</summary>
    public async Task FetchAndPopulate()
    {
        try
        {
            await inbox.FetchAndPopulate(payloadProviders);
            ShowNews();
            Refresh();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Note($"The inbox can't be read: {failure.Message}");
            OnInboxDataEvent?.Invoke("fetch_and_populate_failed", new Dictionary<string, string> { ["error"] = failure.ToString() });
        }
    }

    /// <summary>Whether the entry still waits for an answer.</summary>
    public bool Knows(string entryId) => inbox.GetInboxEntryData(entryId) != null;

    public int CountEntriesOfType(string entryType, bool includeSeenEntries) => inbox.CountEntriesOfType(entryType, includeSeenEntries);

    /// <summary>Removes all entries of a type, here and on the server.</summary>
    public void RemoveEntriesOfType(string type)
    {
        inbox.RemoveEntriesOfType(type);
        ShowNews();
        Refresh();
    }

    /// <summary>Opens the oldest entry of the given type, if there is one.</summary>
    public void OpenFirstOfType(string type)
    {
        if (inbox.GetInboxData().FirstOrDefault(entry => entry.EntryType == type) is { } letter)
            payloadManagers[type].OnItemTapped(letter.Id, letter.Payload);
    }

    public void OpenInboxPopup()
    {
        if (opening.IsCompleted)
            (opening = Open()).Forget("Opening the inbox");
    }

    private async Task Open()
    {
        if (await router.popUps.FindAsync(INBOX_POPUP) is not InboxPopup popup || router.popUps.OpenPopups.Contains(popup))
            return;

        popup.WhileOpen(popup.OnEntryTapped, EntryTapped);
        popup.WhileOpen(popup.OnAvatarTapped, new AvatarTapHandler(router.popUps).AvatarTapped);
        popup.OnceClosed(UpdateInboxEntriesIsNew);
        popup.RenderRoutine(GetInboxData, GetLifeTimeDays()).Forget("Showing the inbox");
        Report();
        await router.popUps.Open(popup);

        // Entries may have arrived before the game was connected, when no notification could reach it.
        FetchAndPopulate().Forget("Reading the inbox again");
    }

    private bool HoldsCard(string cardId) => inbox.GetInboxData().Any(
        entry => entry.Payload is TradingInboxPayload { trade_action: Trading.TRADE_TYPE_COLLECT } gift && gift.card_id == cardId);

    private void Refresh()
    {
        if (router.Exists() && router.popUps.OpenPopups.OfType<InboxPopup>().FirstOrDefault() is { } popup)
            popup.items.Render(GetInboxData());
    }

    /// <summary>Oldest first, because lists show their last entry first.</summary>
    private List<Dictionary<string, object?>> GetInboxData()
    {
        foreach (InboxData entry in inbox.GetInboxData())
        {
            entry.Payload.unlockLevel = payloadManagers[entry.EntryType].GetStartingLevelAvailable();
            entry.Payload.isAvailable = player.Level >= entry.Payload.unlockLevel;
        }

        return [.. inbox.GetInboxData().Select(entry => entry.ToDictionary(host.Clock.Provider.GetUtcNow().UtcDateTime))];
    }

    /// <summary>0 until the player can trade cards.</summary>
    private int GetLifeTimeDays() => payloadManagers.TryGetValue(InboxData.TRADING_INBOX_TYPE, out IInboxPayloadManager? trades)
        && player.Level >= trades.GetStartingLevelAvailable() ? cards.GetUserCountData().lifeTimeDays : 0;

    private void EntryTapped(Dictionary<string, object?> data)
    {
        if (inbox.GetInboxEntryData($"{data["id"]}") is { } entry)
            payloadManagers[entry.EntryType].OnItemTapped(entry.Id, entry.Payload);
    }

    private void RemoveItem(string entryId)
    {
        inbox.RemoveEntry(entryId);
        Refresh();
    }

    private void UpdateInboxEntriesIsNew()
    {
        inbox.UpdateInboxEntriesIsNew();
        SetNotification(showNotification: false);
        OnInboxPopupClosed.Raise();
    }

    private void ShowNews() => SetNotification(inbox.NewInboxItemCount > 0);

    private void SetNotification(bool showNotification) => mainMenuManager.SetNotification(NotificationItem.Inbox, showNotification);

    private void Report()
    {
        // Card trades: requests from friends, and cards they have sent.
        (string? Action, bool IsAvailable)[] trades =
            [.. inbox.GetInboxData().Select(
                entry => (entry.Payload.ToDictionary().GetValueOrDefault("trade_action") as string, entry.Payload.isAvailable))];
        OnInboxDataEvent?.Invoke("inbox_badge_clicked", new Dictionary<string, string>
        {
            ["friends_count"] = Write(player.friendsInfo.Count),
            ["send_request"] = Write(trades.Count(trade => trade.Action == Trading.TRADE_TYPE_SEND)),
            ["collect_request_available"] = Write(trades.Count(trade => trade is { Action: Trading.TRADE_TYPE_COLLECT, IsAvailable: true })),
            ["collect_request_blocked"] = Write(trades.Count(trade => trade is { Action: Trading.TRADE_TYPE_COLLECT, IsAvailable: false }))
        });

        static string Write(int count) => count.ToString(CultureInfo.InvariantCulture);
    }
}
