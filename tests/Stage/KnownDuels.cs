using Kestrane.Ombrix;
using Kestrane.Tarnhold;

namespace Kestrane.Stage;

/// <summary>Marks the introduction of duels as seen, so that the next duel starts only when its badge is pressed.</summary>
internal sealed class KnownDuels(DuelEventsManager duels, GameHost host) : IFeature
{
    public void OnSceneLoaded(Router router) =>
        host.Preferences.SetFeatureAsSeen(duels.LiveopsID, host.Preferences.GetText(duels.LiveopsID));
}
