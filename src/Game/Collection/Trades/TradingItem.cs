/*
 * Holds the state of one friend's row and announces it through scene events, which
 * TradingItemLayout turns into button texts. RenderAdditionalData first reads the friend's record
 * and sets IsAvailable. TradingItemContainer then picks the method that raises the fitting event,
 * and after a press it calls UpdateButtonToSendingState.
 */
using System.Globalization;
using Trading = Kestrane.Tolvik.Trading;

namespace Kestrane.Ombrix;

/// <summary>One friend in the list for a trade.</summary>
public sealed class TradingItem : TabItemBase
{
    [SceneData] internal Button avatarButton = null!;

    public readonly SceneEvent OnUserSendable = new(), OnUserNotSendable = new(), OnSendTradeLimitReached = new();
    public readonly SceneEvent OnNeedMoreThanOne = new(), OnCardZero = new(), OnSendRequestSending = new();
    public readonly SceneEvent OnUserAskable = new(), OnUserNotAskable = new(), OnAskRequestSending = new();

    /// <summary>
    /// The name is kept unescaped here for the avatar's description; only the header shows the
    /// escaped form.
    /// </summary>
    private string nameValue = "", avatarURL = "";

    /// <summary>False while the friend has an open trade for this card.</summary>
    public bool IsAvailable { get; set; }

    public override void Created()
    {
        base.Created();
        // The fields are read at the time of the press, so a row that has been rendered again
        // describes its present friend.
        avatarButton.OnClick.Add(() => InvokeOnAvatarTapped(
            AvatarTap.Describe(avatarCard!, nameValue, avatarURL, defaultAvatar, Id)));
    }

    /// <summary>
    /// Looks only at IsAvailable, not at the player's cards or the daily limit. A type that is
    /// neither ask nor send, such as the container's initial "", raises nothing.
    /// </summary>
    public void InitializeTradeState(string tradeType)
    {
        if (tradeType == Trading.TRADE_TYPE_ASK)
            (IsAvailable ? OnUserAskable : OnUserNotAskable).Raise();
        else if (tradeType == Trading.TRADE_TYPE_SEND)
            (IsAvailable ? OnUserSendable : OnUserNotSendable).Raise();
    }

    /// <summary>Updates the button after a card was sent to another friend.</summary>
    public void UpdateSendButtonTradeState(TradeValidationState state) => (state switch
    {
        TradeValidationState.CardNormal => OnUserSendable,
        TradeValidationState.NeedMoreThanOneCard => OnNeedMoreThanOne,
        TradeValidationState.NoCard => OnCardZero,
        TradeValidationState.DailyTradeLimitReached => OnSendTradeLimitReached,
        _ => null
    })?.Raise();

    public void UpdateButtonToSendingState(string buttonId)
    {
        // Cleared so that the container, which refreshes only available rows after a sending,
        // leaves this one at "Sent".
        IsAvailable = false;
        (buttonId == Trading.TRADE_TYPE_ASK ? OnAskRequestSending : OnSendRequestSending).Raise();
    }

    /// <summary>
    /// The record must contain "xp" and "isAvailable", because the indexer throws for a missing
    /// key. A missing name or avatar becomes an empty string.
    /// </summary>
    protected override Task RenderAdditionalData(Dictionary<string, object?> data)
    {
        (nameValue, avatarURL) = (data.GetValueOrDefault("name") as string ?? "", data.GetValueOrDefault("avatar") as string ?? "");
        headerText!.Text = Label.Escape(nameValue);
        subText!.Text = Convert.ToInt32(data["xp"], CultureInfo.InvariantCulture).ToString(CultureInfo.InvariantCulture);
        IsAvailable = data["isAvailable"] is true;
        return Task.CompletedTask;
    }
}
