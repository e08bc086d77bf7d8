namespace Kestrane.Server;

/// <summary>Who has invited a player and which presents she has had stands in texts that only the server writes.</summary>
internal sealed class ReadOnlyTexts
{
    [Procedure("UpdateUserReadOnlyData")]
    public void Update(PlayerSession player) => throw new Refusal(403, 7, "Players can't change these texts");
}
