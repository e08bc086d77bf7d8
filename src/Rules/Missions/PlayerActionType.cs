/*
 * Lists the countable actions, whose names become part of mission ids.
 */
namespace Kestrane.Tolvik;

public enum PlayerActionType
{
    STEAL,
    ATTACK,
    BUILD,
    BET,
    WIN_COINS,
    COMPLETE_ISLANDS,
    SPEND,
    COLLECT,
    COLLECT_CARDS,
    INVITE,
    PURCHASE,
    COLLECT_STICKERS
}
