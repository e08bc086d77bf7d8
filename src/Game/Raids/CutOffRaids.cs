using Kestrane.Ombrix;
using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The last game ended during a raid, which the server has played to its end.</summary>
internal sealed class CutOffRaids(MissedPrizes missed) : IFeature
{
    public void OnSceneLoaded(Router router) =>
        missed.TellAtStart(router, WaitingSources.RAID, RaidCutOffLayout.ID, RewardGainSource.GamePlay, "raid");
}
