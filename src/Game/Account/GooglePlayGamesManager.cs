namespace Kestrane.Tarnhold;

/// <summary>Achievements of a games-services account. There is none in this game, so nothing of it is offered.</summary>
public sealed class GooglePlayGamesManager
{
    public static bool IsCurrentPlatformSupported => false;
    public bool IsAuthenticated => false;

    public Task<bool> ManuallyAuthenticate() => Task.FromResult(false);
}
