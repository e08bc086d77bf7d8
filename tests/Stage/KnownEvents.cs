using Kestrane.Ombrix;
using Kestrane.Tarnhold;

namespace Kestrane.Stage;

/// <summary>Marks the introductions of all present events as seen, so that tests don't depend on their date.</summary>
internal sealed class KnownEvents(Managers managers, GameHost host) : IFeature
{
    public void OnSceneLoaded(Router router)
    {
        foreach (ILiveopsManager known in managers.All<ILiveopsManager>())
            host.Preferences.SetFeatureAsSeen(known.LiveopsID, host.Preferences.GetText(known.LiveopsID));
    }
}
