namespace Kestrane.Ombrix;

/// <summary>Whom the player can send a card, or ask for it.</summary>
/// <param name="tradeDataList">The friends. One who isn't available has an open trade for this card already.</param>
/// <param name="tradeType">"send" or "ask".</param>
/// <param name="currentTradeCount">Cards sent today.</param>
/// <param name="cardCount">Copies that the player has.</param>
/// <param name="isFacebookLoggedIn">There are no more friends to be found there.</param>
public record struct TradingItemContainerData(
    List<Dictionary<string, object?>> tradeDataList, string tradeType, int currentTradeCount, int cardCount, uint tradeLimit,
    bool isFacebookLoggedIn);
