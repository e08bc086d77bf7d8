using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The booster that multiplies the coins from steals for a while.</summary>
internal sealed class StealCraze(SocialManager raids, Player player) : IFeature, IGameBooster
{
    public string BoosterName => BoosterIds.StealCraze;

    public void ActivateBooster(GameBoosterDataWrapper data) =>
        raids.ActivateBooster((int)data.ConvertToDictionary(player.ServerTime, BoosterName)["multiplier"]!);

    public void DeactivateBooster() => raids.DeactivateBooster();
}
