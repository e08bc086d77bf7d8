namespace Kestrane.Server;

/// <summary>Refuses changes to the player's read-only texts, which hold their inviter and the presents they have had.</summary>
internal sealed class ReadOnlyTexts
{
    [Procedure("UpdateUserReadOnlyData")]
    public void Update(PlayerSession player) => throw new Refusal(403, 7, "Players can't change these texts");
}
