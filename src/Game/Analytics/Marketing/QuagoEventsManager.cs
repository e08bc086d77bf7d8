using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Tells the service that looks for programs among the players in which part of the game this one is.</summary>
internal sealed class QuagoEventsManager : IFeature
{
    private const string MAIN = "MAIN";

    private readonly IFraudKit? kit;
    private readonly Managers managers;
    private readonly SocialManager raids;
    private readonly GameHost host;

    public QuagoEventsManager(PlatformServices platform, Managers managers, SocialManager raids, GameHost host)
    {
        (this.managers, this.raids, this.host) = (managers, raids, host);
        try
        {
            platform.FraudGuard?.Start(DeviceInfoProvider.GetReportedIdentifier(host.Preferences));
            kit = platform.FraudGuard;
        }
        catch (Exception failure)
        {
            host.Report("Nobody looks for programs among the players", failure);
        }
    }

    /// <summary>The scene ends with this, and so do the raids.</summary>
    public void OnSceneLoaded(Router router)
    {
        if (kit == null)
            return;

        TransitionManager transitions = host.Scenes.Find<TransitionManager>(includeHidden: true)!;
        transitions.OnEndSceneLoad += scene => kit.BeginSegment(FindName(scene));
        transitions.OnEndUseExistingScene += scene => kit.BeginSegment(FindName(scene));
        raids.OnSocialGameEnter += kit.BeginSegment;
        raids.OnSocialGameExit += () => kit.BeginSegment(MAIN);
        kit.BeginSegment(MAIN);
    }

    private string FindName(string sceneId) => sceneId switch
    {
        TransitionManager.GAME_SCENE_ID => MAIN,
        "Minigame-Dice" or "Minigame-Trail" or "Minigame-Partners" => sceneId["Minigame-".Length..],

        // An event that shares its kind of scene with others goes by its own name.
        _ => managers.All<ILiveopsManager>().FirstOrDefault(manager => (manager as ISceneManager)?.SceneId == sceneId)?.LiveopsID ?? sceneId
    };
}
