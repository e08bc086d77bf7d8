namespace Kestrane.Ombrix;

/// <summary>The friends to whom the player can send a card, or whom they can ask for it.</summary>
/// <param name="tradeDataList">The friends. Those with an open trade for this card are unavailable.</param>
/// <param name="tradeType">"send" or "ask".</param>
/// <param name="currentTradeCount">The number of cards sent today.</param>
/// <param name="cardCount">The player's number of copies.</param>
/// <param name="isFacebookLoggedIn">If true, the popup doesn't offer to find friends on Facebook.</param>
public record struct TradingItemContainerData(
    List<Dictionary<string, object?>> tradeDataList, string tradeType, int currentTradeCount, int cardCount, uint tradeLimit,
    bool isFacebookLoggedIn);
