namespace Kestrane.Tarnhold;

/// <summary>Achievements of a games-services account. This game has none, so nothing is shown.</summary>
public sealed class GooglePlayGamesManager
{
    public static bool IsCurrentPlatformSupported => false;
    public bool IsAuthenticated => false;

    public Task<bool> ManuallyAuthenticate() => Task.FromResult(false);
}
