namespace Kestrane.Ombrix;

/// <summary>Offers to send a card to friends or to ask them for it. Its events lose their handlers when it closes.</summary>
public sealed class TradingConfirmPopup : CardChooseConfirmPopup
{
    [SceneData] internal Button collectButton = null!;
    [SceneData] internal Label notTradableText = null!;

    public readonly SceneEvent OnCardNotTradable = new(), OnCardNormal = new(), OnDisplayCardCollect = new();
    public readonly SceneEvent OnDailyTradeLimitReached = new(), OnNeedMoreThanOneCard = new(), OnCardZero = new(), OnCardGolden = new();

    private bool isGift;

    public event Action? OnCardSend, OnCardAsked, OnCardCollected;

    public override void Created()
    {
        base.Created();

        // A press doesn't close the popup by itself, because the action may not be possible.
        Answer(confirmButton, OnConfirmButton, () => OnCardSend.Raise());
        Answer(cancelButton, OnCloseButton, () => OnCardAsked.Raise());
        collectButton.OnClick.Add(() => OnCardCollected.Raise());
    }

    public override void Destroyed()
    {
        base.Destroyed();
        ClearTradeEvents();
    }

    /// <param name="isTradableByType">False for cards of a chase.</param>
    public void Render(TradeValidationState state, bool isTradableByType)
    {
        isGift = false;
        notTradableText.SceneObject.SetActive(!isTradableByType);
        (state switch
        {
            TradeValidationState.CardNormal => OnCardNormal,
            TradeValidationState.CardGolden => OnCardGolden,
            TradeValidationState.NeedMoreThanOneCard => OnNeedMoreThanOneCard,
            TradeValidationState.NoCard => OnCardZero,
            TradeValidationState.DailyTradeLimitReached => OnDailyTradeLimitReached,
            _ => OnCardNotTradable
        }).Raise();
    }

    /// <summary>Shows a friend's gift with a button to accept it.</summary>
    public void ShowCollect()
    {
        isGift = true;
        OnDisplayCardCollect.Raise();
    }

    /// <summary>A friend's gift is shown face up, even if the player has never had the card.</summary>
    public override void Render(IReadOnlyDictionary<string, object?> cardData, bool overrideCountCheck)
    {
        base.Render(cardData, overrideCountCheck || isGift);
        if (isGift && cardData.Number("count") == 0)
            cardItem.MarkAsNew();
    }

    public override void Close()
    {
        base.Close();
        ClearTradeEvents();
    }

    private static void Answer(Button button, SceneEvent answer, Action tell)
    {
        button.OnClick = new SceneEvent();
        button.OnClick.Add(() =>
        {
            answer.Raise();
            tell();
        });
    }

    private void ClearTradeEvents() => OnCardSend = OnCardAsked = OnCardCollected = null;
}
