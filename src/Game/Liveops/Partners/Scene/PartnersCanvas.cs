namespace Kestrane.Ombrix;

/// <summary>What can be pressed and read over the houses: all of them together, or one with its wheel. It shows what it is told.</summary>
public sealed class PartnersCanvas() : WheelCanvas("partnersInfoPopup")
{
    [SceneData] internal PartnersMeadow meadow = null!;

    /// <summary>Seen with all houses, and with one.</summary>
    [SceneData] internal Rect lobby = null!, miniGame = null!;
    [SceneData] internal List<Button> infoButtons = [];
    [SceneData] internal Button backButton = null!;
    [SceneData] internal PrizePanel grandPrizePanel = null!;
    [SceneData] internal Label grandPrizeText = null!;
    [SceneData] internal Counter lobbyTokens = null!;

    [SceneData] internal Button lobbyButton = null!;
    [SceneData] internal Counter userScoreCounter = null!, partnerScoreCounter = null!;
    [SceneData] internal Card userFace = null!, partnerFace = null!;

    /// <summary>Back to all houses, by the button or the back key.</summary>
    public readonly SceneEvent OnLobbyClicked = new();

    private PartnersPlot? focused;

    protected override Transform? Source => focused?.Transform;

    /// <summary>From one house the back key leads to the others first.</summary>
    public override void OnNavigation()
    {
        if (focused == null)
            base.OnNavigation();
        else if (controls.IsInteractable)
            OnLobbyClicked.Raise();
    }

    /// <summary>Ends when the player is there.</summary>
    /// <param name="plot">Nothing for all of them.</param>
    public async Task LookAt(PartnersPlot? plot)
    {
        focused = plot;
        (plot == null ? miniGame : lobby).Hide();
        await meadow.LookAt(plot);
        (plot == null ? lobby : miniGame).Show();
    }

    /// <summary>All but the wheel's own button, by which auto-play can be stopped.</summary>
    public void SetInteractable(bool isInteractable)
    {
        controls.IsInteractable = lobbyButton.IsInteractable = isInteractable;
        foreach (Button button in infoButtons)
            button.IsInteractable = isInteractable;
    }
}
