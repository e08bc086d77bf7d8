/*
 * Fills the list of friends and keeps count of what the player can still send. Render stores the
 * data, and CreateNewItem gives each row its state through ShowState. A press arrives in
 * OnEntryButtonTapped, which marks the friend as unavailable, adjusts the counts, updates the row
 * and then raises OnSendTapped or OnAskTapped for the listeners that do the trade. The counts in
 * containerData are shared by all these steps, so they have to change before the rows are judged
 * again.
 */
using Trading = Kestrane.Tolvik.Trading;

namespace Kestrane.Ombrix;

/// <summary>
/// The friends to whom the player can send a card, or whom they can ask for it. It counts sent cards at once, so that quick presses can't send more
/// than the player has.
/// </summary>
public sealed class TradingItemContainer : TabItemContainer, IInviteHandler
{
    private const string SOURCE = "trading";

    [SceneData] internal Button? facebookConnectButton, closeButton;

    /// <summary>Shown to players without friends to trade with.</summary>
    [SceneData] internal Button? inviteButton, messengerInviteButton;

    /// <summary>Whole seconds after a press during which the popup can't be closed.</summary>
    [SceneData] internal float allowCloseAfterTabItemClickedDelay = 1f;

    /// <summary>
    /// Holds each row once, even if CreateNewItem gets it again for another friend. Rows are found
    /// by their current Id.
    /// </summary>
    private readonly List<TradingItem> rows = [];
    private TradingItemContainerData containerData = new([], "", 0, 0, 0, false);
    /// <summary>
    /// The number of presses whose delay is still running. The close button works again only at
    /// zero.
    /// </summary>
    private int locks;

    /// <summary>Raised with the record of the friend whose row was pressed.</summary>
    public event Action<Dictionary<string, object?>>? OnSendTapped, OnAskTapped;
    public event Action? OnFacebookButtonTapped;
    public event Action<string>? OnGeneralInviteButtonClicked, OnMessengerInviteButtonClicked;

    public string InviteHandlerId => "tradingItemContainer";

    public override void Created()
    {
        base.Created();
        // A layout may leave buttons out, hence the null checks: TradingLayout, for one, makes no
        // messengerInviteButton.
        facebookConnectButton?.OnClick.Add(() => OnFacebookButtonTapped.Raise());
        inviteButton?.OnClick.Add(() => OnGeneralInviteButtonClicked.Raise(SOURCE));
        messengerInviteButton?.OnClick.Add(() => OnMessengerInviteButtonClicked.Raise(SOURCE));
    }

    public void OnMessengerInstalled(bool isMessengerInstalled) => messengerInviteButton?.SceneObject.SetActive(isMessengerInstalled);

    public override void Disabled()
    {
        base.Disabled();
        containerData = new([], "", 0, 0, 0, false);
    }

    /// <summary>
    /// Nothing happens until the routine is stepped. The frame between the event and the rendering
    /// lets the loading state appear first.
    /// </summary>
    public IEnumerator<Wait> RenderRoutine(TradingItemContainerData data)
    {
        OnLoadingStart.Raise();
        yield return Wait.Frame;
        Render(data);
    }

    public void Render(TradingItemContainerData data)
    {
        // Stored before the list is rendered, because ShowState reads the trade type and the
        // counts from it.
        containerData = data;
        facebookConnectButton?.SceneObject.SetActive(!data.isFacebookLoggedIn);
        Render(data.tradeDataList);
    }

    /// <summary>
    /// Listeners of the two invite events stay subscribed.
    /// </summary>
    public void ClearEvents()
    {
        OnSendTapped = OnAskTapped = null;
        OnFacebookButtonTapped = null;
    }

    /// <summary>
    /// Copies are checked before the limit, so a player with one card gets NeedMoreThanOneCard even
    /// when the limit is reached too. With 3 copies and a limit of 5, 4 sent cards give CardNormal
    /// and 5 give DailyTradeLimitReached.
    /// </summary>
    public TradeValidationState GetTradeValidationType() => containerData.cardCount switch
    {
        <= 0 => TradeValidationState.NoCard,
        1 => TradeValidationState.NeedMoreThanOneCard,
        _ => containerData.currentTradeCount < containerData.tradeLimit
            ? TradeValidationState.CardNormal
            : TradeValidationState.DailyTradeLimitReached
    };

    protected override void CreateNewItem(TabItemBase item, int newItemIndex)
    {
        base.CreateNewItem(item, newItemIndex);
        var row = (TradingItem)item;
        if (!rows.Contains(row))
            rows.Add(row);
        ShowState(row);
    }

    protected override void OnEntryButtonTapped(string buttonId, Dictionary<string, object?> data)
    {
        // Stops a second press for the same friend, since the first one sets this entry to false.
        if (data["isAvailable"] is not true)
            return;

        // Updated before the server answers, so that the next press takes it into account.
        data["isAvailable"] = false;
        containerData = containerData with { currentTradeCount = containerData.currentTradeCount + 1, cardCount = containerData.cardCount - 1 };
        rows.Find(row => row.Id == data["id"] as string)?.UpdateButtonToSendingState(buttonId);
        ToggleCloseButtonAfterTabItemClick().Forget("Blocking the close button for a moment");
        if (buttonId == Trading.TRADE_TYPE_ASK)
        {
            OnAskTapped.Raise(data);
            return;
        }

        OnSendTapped.Raise(data);
        // With 3 copies, the first sending leaves 2 and the other rows stay as they are. The
        // second leaves 1, so the rows still available change to "Last one".
        if (GetTradeValidationType() != TradeValidationState.CardNormal)
            rows.FindAll(row => row.IsAvailable).ForEach(ShowState);
    }

    /// <summary>
    /// A friend who already has an open trade keeps "Sent", even if the player has run out of cards
    /// or reached the limit.
    /// </summary>
    private void ShowState(TradingItem row)
    {
        if (containerData.tradeType == Trading.TRADE_TYPE_SEND && row.IsAvailable)
            row.UpdateSendButtonTradeState(GetTradeValidationType());
        else
            row.InitializeTradeState(containerData.tradeType);
    }

    /// <summary>
    /// Presses may overlap. With a delay of 1 second and presses at 0 and 0.6, the first delay ends
    /// with one lock left, and the button works again at 1.6.
    /// </summary>
    private async Task ToggleCloseButtonAfterTabItemClick()
    {
        if (!closeButton.Exists())
            return;

        locks++;
        closeButton.IsInteractable = false;
        // The fraction is dropped: 1.9 waits one second, and anything below 1 doesn't wait at all.
        await Clock.Delay(MathF.Truncate(allowCloseAfterTabItemClickedDelay), UntilDestroyed);
        locks--;
        closeButton.IsInteractable = locks == 0;
    }
}
