using Kestrane.Tarnhold;

namespace Kestrane.Ombrix;

/// <summary>What lies over the board. Managers take their views from here when the game's scene has loaded.</summary>
public sealed class Router : Component
{
    private const float SECONDS_UNTIL_STEPS_ARRIVE = 0.65f;

    /// <summary>What it lies over. Missing where it stands alone.</summary>
    internal GamePlayManager board = null!;
    internal TransitionManager transitions = null!;

    [SceneData] internal Popups popUps = null!;
    [SceneData] internal MenuTabs menuTabs = null!;
    [SceneData] internal TopPanel topPanel = null!;
    [SceneData] internal MainMenu mainMenu = null!;
    [SceneData] internal Counter steps = null!;

    /// <summary>Until more steps come back.</summary>
    [SceneData] internal Timer stepsTimer = null!;
    [SceneData] internal PlayButton buildButton = null!;
    [SceneData] internal BuildHint buildHint = null!;

    /// <summary>Shows new players the way to their island.</summary>
    [SceneData] internal Image islandHint = null!;
    [SceneData] internal BetButton betButton = null!;
    [SceneData] internal AutoPlayBar autoPlayBar = null!;
    [SceneData] internal IslandPage islandPage = null!;
    [SceneData] internal IslandsMap islandsMap = null!;
    [SceneData] internal Interactable exitLiteModeBadge = null!;

    /// <summary>Offers to connect Facebook.</summary>
    [SceneData] internal Sticker facebookBadge = null!;

    /// <summary>Flies what was won to the balances.</summary>
    [SceneData] internal PrizeGranter prizeGranter = null!;

    /// <summary>Counts up steps that the player has been given, once their effect has reached the counter.</summary>
    public async Task IncreaseStepsAnimationAsync(long amount)
    {
        await Clock.Delay(SECONDS_UNTIL_STEPS_ARRIVE, UntilDestroyed);
        steps.IncreaseValue(amount, 1);
    }
}
