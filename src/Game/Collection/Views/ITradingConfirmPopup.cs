namespace Kestrane.Ombrix;

/// <summary>Shows what can be done with a card among friends. Its listeners end with each showing.</summary>
public interface ITradingConfirmPopup : ICardChooseConfirmPopup
{
    event Action? OnCardSend, OnCardAsked, OnCardCollected;

    void Render(TradeValidationState state, bool isTradableByType);

    /// <summary>A friend's gift waits to be taken.</summary>
    void ShowCollect();
}
