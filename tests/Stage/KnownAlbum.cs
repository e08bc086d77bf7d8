using Kestrane.Ombrix;
using Kestrane.Tarnhold;

namespace Kestrane.Stage;

/// <summary>Marks the album's introduction as seen. The album begins with the first visit, so every test would start with its popup.</summary>
internal sealed class KnownAlbum(SeasonalAlbumsManager albums, GameHost host) : IFeature
{
    public void OnSceneLoaded(Router router) =>
        host.Preferences.SetFeatureAsSeen(albums.LiveopsID, host.Preferences.GetText(albums.LiveopsID));
}
