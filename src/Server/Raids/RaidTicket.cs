namespace Kestrane.Server;

/// <summary>The right to be paid for one raid, at the bet of the turn that has revealed it.</summary>
/// <param name="Match">The id of the steal that the player is playing for it.</param>
internal sealed record RaidTicket(string Raid, int Bet, string? Match = null)
{
    private const string DOCUMENT = "raid_ticket";

    public static RaidTicket? Of(PlayerSession player) => player.Read<RaidTicket>(DOCUMENT);

    public static void Replace(PlayerSession player, RaidTicket? ticket) => player.Write(DOCUMENT, ticket);
}
