/*
 * Tells the fraud kit a segment name whenever the player changes scene or enters or leaves a
 * social game. The constructor starts the kit, and OnSceneLoaded then subscribes to the events and
 * reports the main segment at once.
 */
using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Tells the bot detection service which part of the game the player is in.</summary>
internal sealed class QuagoEventsManager : IFeature
{
    private const string MAIN = "MAIN";

    /// <summary>Scenes whose segment has another name than the scene.</summary>
    private static readonly Dictionary<string, string> segments = new()
    {
        [TransitionManager.GAME_SCENE_ID] = MAIN,
        ["Minigame-Dice"] = "Dice",
        ["Minigame-Trail"] = "Trail",
        ["Minigame-Partners"] = "Partners",
        ["Vezid_Azozo_Scene"] = "Rocket",
        ["Minigame-Pinata"] = "Pinata",
        ["Minigame-HiddenChest"] = "HiddenChest",
        ["Minigame-JackInTheBox"] = "JackInTheBox",
    };

    /// <summary>
    /// Stays null if the platform has no such kit or if its start throws, because it is assigned
    /// only after Start has returned. OnSceneLoaded then subscribes to nothing.
    /// </summary>
    private readonly IFraudKit? kit;
    private readonly SocialManager raids;

    public QuagoEventsManager(PlatformServices platform, SocialManager raids, GameHost host)
    {
        this.raids = raids;
        try
        {
            platform.FraudGuard?.Start(DeviceInfoProvider.GetReportedIdentifier(host.Preferences));
            kit = platform.FraudGuard;
        }
        catch (Exception failure)
        {
            host.Report("Starting the bot detection", failure);
        }
    }

    /// <summary>Needs no unsubscribing, because the scene ends together with its events.</summary>
    public void OnSceneLoaded(Router router)
    {
        if (kit == null)
            return;

        router.transitions.OnEndSceneLoad += EnterScene;
        router.transitions.OnEndUseExistingScene += EnterScene;
        raids.OnSocialGameEnter += kit.BeginSegment;
        raids.OnSocialGameExit += () => kit.BeginSegment(MAIN);
        kit.BeginSegment(MAIN);
    }

    /// <summary>
    /// A scene without an entry goes out under its own id, while "Minigame-Dice" becomes "Dice".
    /// The kit can't be null, because OnSceneLoaded checks it before subscribing.
    /// </summary>
    private void EnterScene(string sceneId) => kit!.BeginSegment(segments.GetValueOrDefault(sceneId, sceneId));
}
