using Kestrane.Rules;
using Kestrane.Tolvik;
using static Kestrane.Tolvik.PlayerActionType;

namespace Kestrane.Server;

/// <summary>A turn, won or lost. Found is the outcome on the pillar, null after a fall; Coins are the treasure's, without those of the gap.</summary>
internal sealed record TurnPlayed(int Bet, string? Found, long Coins) : PlayerAction(new(BET, Bet), new(WIN_COINS, Coins));

internal sealed record Built(string Building) : PlayerAction(new PlayerActionData(BUILD, 1));

/// <summary>A broken building stands again.</summary>
internal sealed record Repaired(string Building) : PlayerAction;

/// <summary>An island is finished; the player's level is the next one's already.</summary>
internal sealed record IslandCompleted(int Level) : PlayerAction(new PlayerActionData(COMPLETE_ISLANDS, 1));

/// <summary>Prizes, treasures and rewards; neither the coins of gaps nor steps that time brings.</summary>
internal sealed record CurrencyWon(string Code, long Amount) : PlayerAction(new PlayerActionData(COLLECT, Amount, VcItem: Code));

/// <summary>Only counts prices. Bets are no spending.</summary>
internal sealed record CurrencySpent(string Code, long Amount) : PlayerAction(new PlayerActionData(SPEND, Amount, VcItem: Code));

/// <summary>A raid is over, however it went.</summary>
internal sealed record Raided(string Raid, int Bet) : PlayerAction(new PlayerActionData(Raid == OutcomeIds.STEAL ? STEAL : ATTACK, Bet));

/// <summary>A card has come, wherever from.</summary>
internal sealed record CardCollected(Card Card)
    : PlayerAction(new PlayerActionData(Card.IsOfChase ? COLLECT_STICKERS : COLLECT_CARDS, 1, Rarity: Card.Rarity));
