using Kestrane.Ombrix;

namespace Kestrane.Tarnhold;

/// <summary>The scene from the opening of the window until the board is shown.</summary>
[Asset("StartingScene")]
internal sealed class StartingScene : SceneLayout
{
    /// <summary>The canvas's order, above everything in the board's scene.</summary>
    private const int ORDER = 1000;

    protected override void Build(Scene scene)
    {
        LoginManager login = scene.AddCanvas("Loading", ORDER).Add(new LoginLayout());

        GameManager manager = scene.Add<GameManager>();
        manager.gameConfig = manager.Host.Assets.Load<GameConfig>("GameConfig").Result!;
        manager.loginManager = login;
        manager.loadingScreen = login.SceneObject.GetAllBelow<LoadingScreen>()[0];
        manager.soundManager = AddSounds(manager);

        // The server's name survives scene changes, so one is enough.
        if (manager.Host.Scenes.Find<ServerNameDrawer>() == null)
            scene.AddCanvas("Server", ORDER + 1).Text("", Look.Small).At(Spot.TopLeft, 24f, 24f).With<ServerNameDrawer>();
    }

    /// <summary>Sounds that play in all scenes. Both stop when the player switches the music off.</summary>
    private static SoundManager AddSounds(GameManager manager)
    {
        SoundManager sounds = manager.Add<SoundManager>("Sounds");
        sounds.music = sounds.Sound("music", SoundManager.MUSIC);
        sounds.sea = sounds.Sound("sea", SoundManager.MUSIC);
        sounds.music.Loops = sounds.sea.Loops = true;
        return sounds;
    }
}
