using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>Another player of this server as a target, with the same limits as for raids by neighbours.</summary>
internal sealed class PlayerTarget(PlayerSession player, string character, Islands islands, Hardships hardships, DateTimeOffset now) : ITarget
{
    public const string KIND = "player";

    public string Id => player.Id;
    public string Name => player.DisplayName;
    public string Avatar => player.Avatar;
    public string Character => character;
    public int Level => player.Level;
    string ITarget.Kind => KIND;

    public List<BuildingReply> Buildings => islands.Describe(islands.Of(player));

    public bool HasShield => player.Balances[Currencies.SHIELDS] > 0;

    public bool IsOpen(string raid) => hardships.MayCome(player, raid, now, hardships.IsHere(player));

    public void Attack(Raider raider, string building) => hardships.Attack(player, raider, building, now);

    public void Rob(Raider raider)
    {
        // The steal was found long ago; meanwhile others may have come.
        if (IsOpen(OutcomeIds.STEAL))
            hardships.Rob(player, raider, now);
    }
}
