namespace Kestrane.Server;

/// <summary>Sells goods for a market's own currency. A market without any stall isn't opened.</summary>
internal interface IMarketStall
{
    /// <summary>Whether the player can still buy something for the currency.</summary>
    bool Sells(PlayerSession player, string currency);
}
