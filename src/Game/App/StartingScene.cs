using Kestrane.Ombrix;

namespace Kestrane.Tarnhold;

/// <summary>What is seen from the opening of the window until the board is there.</summary>
[Asset("StartingScene")]
internal sealed class StartingScene : SceneLayout
{
    /// <summary>Over all that the game's scene brings.</summary>
    private const int ORDER = 1000;

    protected override void Build(Scene scene)
    {
        LoginManager login = scene.AddCanvas("Loading", ORDER).Add(new LoginLayout());

        GameManager manager = scene.Add<GameManager>();
        manager.gameConfig = manager.Host.Assets.Load<GameConfig>("GameConfig").Result!;
        manager.loginManager = login;
        manager.loadingScreen = login.SceneObject.GetAllBelow<LoadingScreen>()[0];
        manager.soundManager = AddSounds(manager);

        // It stays for good, so once is enough.
        if (manager.Host.Scenes.Find<ServerNameDrawer>() == null)
            scene.AddCanvas("Server", ORDER + 1).Text("", Look.Small).At(Spot.TopLeft, 24f, 24f).With<ServerNameDrawer>();
    }

    /// <summary>Heard in all scenes. Both are silent when the player wants no music.</summary>
    private static SoundManager AddSounds(GameManager manager)
    {
        SoundManager sounds = manager.Add<SoundManager>("Sounds");
        sounds.music = sounds.Sound("music", SoundManager.MUSIC);
        sounds.sea = sounds.Sound("sea", SoundManager.MUSIC);
        sounds.music.Loops = sounds.sea.Loops = true;
        return sounds;
    }
}
