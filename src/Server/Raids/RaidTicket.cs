namespace Kestrane.Server;

/// <summary>A turn has revealed a raid: the right to be paid for one, at that turn's bet.</summary>
/// <param name="Match">The steal that is being played for it.</param>
internal sealed record RaidTicket(string Raid, int Bet, string? Match = null)
{
    private const string DOCUMENT = "raid_ticket";

    public static RaidTicket? Of(PlayerSession player) => player.Read<RaidTicket>(DOCUMENT);

    public static void Replace(PlayerSession player, RaidTicket? ticket) => player.Write(DOCUMENT, ticket);
}
