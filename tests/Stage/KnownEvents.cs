using Kestrane.Ombrix;
using Kestrane.Tarnhold;

namespace Kestrane.Stage;

/// <summary>The player has been told of all events that run, so that a test doesn't hang on the day on which it runs.</summary>
internal sealed class KnownEvents(Managers managers, GameHost host) : IFeature
{
    public void OnSceneLoaded(Router router)
    {
        foreach (ILiveopsManager known in managers.All<ILiveopsManager>())
            host.Preferences.SetFeatureAsSeen(known.LiveopsID, host.Preferences.GetText(known.LiveopsID));
    }
}
