using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>Another player of this server as the target of a raid. The limits are the same as for raids by neighbours.</summary>
internal sealed class PlayerTarget(
    PlayerSession player, string character, string face, Islands islands, Hardships hardships, DateTimeOffset now) : ITarget
{
    public const string KIND = "player";

    public string Id => player.Id;
    public string Name => player.DisplayName;
    public string Avatar => face;
    public string Character => character;
    public int Level => player.Level;
    string ITarget.Kind => KIND;

    public List<BuildingReply> Buildings => islands.Describe(islands.Of(player));

    public bool HasShield => player.Balances[Currencies.SHIELDS] > 0;

    public bool IsOpen(string raid) => hardships.MayCome(player, raid, now, hardships.IsHere(player));

    public void Attack(Raider raider, string building) => hardships.Attack(player, raider, building, now);

    public void Rob(Raider raider, long got)
    {
        // The steal was drawn earlier, and others may have raided the player since.
        if (IsOpen(OutcomeIds.STEAL))
            hardships.Rob(player, raider, now, got);
    }
}
