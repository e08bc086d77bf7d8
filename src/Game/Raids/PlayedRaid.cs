using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>A raid as the outcome of a pillar.</summary>
internal sealed class PlayedRaid(Raid raid, SocialManager manager) : IPlayedItem
{
    /// <summary>The names of steals on reels.</summary>
    public const string STEAL = OutcomeIds.STEAL, BOOSTED_STEAL = "StealBoosted";

    public string Id => raid.Id;
    public string Name => raid is StealGames && manager.AreStealsBoosted ? BOOSTED_STEAL : raid.Id;

    public Task Play() => manager.StartSocial(raid);
    public IEnumerable<(string Key, object? Value)> Describe() => raid.Describe();
}
