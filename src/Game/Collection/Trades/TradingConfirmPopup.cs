namespace Kestrane.Ombrix;

/// <summary>What can be done with a card among friends. Whoever listens to its answers does so for one showing.</summary>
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

        // It closes only when what was asked for can be done.
        Answer(confirmButton, OnConfirmButton, () => OnCardSend.Raise());
        Answer(cancelButton, OnCloseButton, () => OnCardAsked.Raise());
        collectButton.OnClick.Add(() => OnCardCollected.Raise());
    }

    public override void Destroyed()
    {
        base.Destroyed();
        ClearTradeEvents();
    }

    /// <param name="isTradableByType">Cards of a chase never are.</param>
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

    /// <summary>A friend's gift waits to be taken.</summary>
    public void ShowCollect()
    {
        isGift = true;
        OnDisplayCardCollect.Raise();
    }

    /// <summary>What a friend gives is seen, also by whoever never had it.</summary>
    public override void Render(IReadOnlyDictionary<string, object?> cardData, bool overrideCountCheck) =>
        base.Render(cardData, overrideCountCheck || isGift);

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
