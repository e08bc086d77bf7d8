using Kestrane.Ombrix;
using Kestrane.Tarnhold;

namespace Kestrane.Stage;

/// <summary>The player has seen how duels begin: the next one waits for a press on its badge.</summary>
internal sealed class KnownDuels(DuelEventsManager duels, GameHost host) : IFeature
{
    public void OnSceneLoaded(Router router) =>
        host.Preferences.SetFeatureAsSeen(duels.LiveopsID, host.Preferences.GetText(duels.LiveopsID));
}
