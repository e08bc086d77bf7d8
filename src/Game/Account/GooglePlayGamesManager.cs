namespace Kestrane.Tarnhold;

/// <summary>Achievements of a games-services account. A desktop has none, so nothing is asked for and nothing is shown.</summary>
public sealed class GooglePlayGamesManager : IFeature
{
    public GooglePlayGamesManager(LoginManager login) => login.OnPlayerLogin.Add(_ => Authenticate());

    public static bool IsCurrentPlatformSupported => false;
    public bool IsAuthenticated => false;

    public void Authenticate()
    {
    }

    public Task<bool> ManuallyAuthenticate() => Task.FromResult(false);
}
