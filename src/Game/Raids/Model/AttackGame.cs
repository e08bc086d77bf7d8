/*
 * Sends the shot to the server with the raid's bet and mode, keeps the rewards from the reply, and
 * returns the reply's operation code as the result.
 */
namespace Kestrane.Tolvik;

/// <summary>An attack that the server decides.</summary>
public sealed class AttackGame(Client client, AttackData data) : AttackGames(client, data)
{
    private const long SHOT = 1;

    public override Task QuitGame() => QuitGame<object>(CLOSE);

    protected override async Task<AttackState> Shoot(string itemId)
    {
        MatchState reply = await Ask(SHOT,
            ("attackedItem", itemId), ("bet", Terms.Bet), ("is_bet_version", true), ("lite_mode", Terms.IsLiteMode));
        TakeRewards(Read<SocialCompleteResult>(reply));
        return (AttackState)reply.OpCode;
    }
}
