
namespace Kestrane.Ombrix;

/// <summary>Shows what can be done with a card among friends. Its listeners end with each showing.</summary>
public interface ITradingConfirmPopup : ICardChooseConfirmPopup
{
    event Action? OnCardSend, OnCardAsked, OnCardCollected;

    /// <summary>Raised by the manager: a friend's gift waits to be taken.</summary>
    SceneEvent OnDisplayCardCollect { get; }

    void Render(TradeValidationState state, bool isTradableByType);
}
