using Kestrane.Rules;
using Kestrane.Tolvik;
using static Kestrane.Tolvik.PlayerActionType;

namespace Kestrane.Server;

/// <summary>
/// A turn, won or lost. <c>Found</c> is the outcome on the pillar, null after a fall. <c>Coins</c> are those of the treasure, without those
/// of the gap.
/// </summary>
internal sealed record TurnPlayed(int Bet, string? Found, long Coins) : PlayerAction(new(BET, Bet), new(WIN_COINS, Coins));

internal sealed record Built(string Building) : PlayerAction(new PlayerActionData(BUILD, 1));

/// <summary>The player has repaired a broken building.</summary>
internal sealed record Repaired(string Building) : PlayerAction;

/// <summary>The player has finished an island. Their level is that of the next island already.</summary>
internal sealed record IslandCompleted(int Level) : PlayerAction(new PlayerActionData(COMPLETE_ISLANDS, 1));

/// <summary>The player has got a currency from a prize, a treasure or a reward. Coins of gaps and energy that regenerates aren't reported.</summary>
internal sealed record CurrencyWon(string Code, long Amount) : PlayerAction(new PlayerActionData(COLLECT, Amount, VcItem: Code));

/// <summary>The player has paid a price. Bets aren't reported.</summary>
internal sealed record CurrencySpent(string Code, long Amount) : PlayerAction(new PlayerActionData(SPEND, Amount, VcItem: Code));

/// <summary>The player has paid for goods with money.</summary>
internal sealed record Purchased(string Goods) : PlayerAction(new PlayerActionData(PURCHASE, 1));

/// <summary>A raid is over, however it went.</summary>
internal sealed record Raided(string Raid, int Bet) : PlayerAction(new PlayerActionData(Raid == OutcomeIds.STEAL ? STEAL : ATTACK, Bet));

/// <summary>The player has got a card, from whatever source.</summary>
internal sealed record CardCollected(Card Card)
    : PlayerAction(new PlayerActionData(Card.IsOfChase ? COLLECT_STICKERS : COLLECT_CARDS, 1, Rarity: Card.Rarity));
