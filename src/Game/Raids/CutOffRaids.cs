using Kestrane.Ombrix;
using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Shows the result of a raid during which the last game ended. The server has played it to its end.</summary>
internal sealed class CutOffRaids(MissedPrizes missed) : IFeature
{
    public void OnSceneLoaded(Router router) =>
        missed.TellAtStart(router, WaitingSources.RAID, RaidCutOffLayout.ID, RewardGainSource.GamePlay, "raid");
}
