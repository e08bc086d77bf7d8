namespace Kestrane.Ombrix;

/// <summary>The controls over the houses: for all of them together, or for one with its wheel.</summary>
public sealed class PartnersCanvas() : WheelCanvas("partnersInfoPopup")
{
    private const float BASKET = 132f;

    /// <summary>The first is shown with all houses, the second with a single one.</summary>
    [SceneData] internal Rect lobby = null!, miniGame = null!;
    [SceneData] internal List<Button> infoButtons = [];
    [SceneData] internal Button backButton = null!;
    [SceneData] internal PrizePanel grandPrizePanel = null!;
    [SceneData] internal Label grandPrizeText = null!;
    [SceneData] internal Counter lobbyTokens = null!;

    [SceneData] internal Button lobbyButton = null!;
    [SceneData] internal Counter userScoreCounter = null!, partnerScoreCounter = null!;
    [SceneData] internal Card userFace = null!, partnerFace = null!;
    [SceneData] internal Label userName = null!, partnerName = null!;

    /// <summary>Raised when the player wants to go back to all houses, by the button or the back key.</summary>
    public readonly SceneEvent OnLobbyClicked = new();

    private PartnersPlot? focused;

    /// <summary>Null until the canvas is furnished.</summary>
    internal PartnersMeadow meadow { get; private set; } = null!;

    protected override Transform? Source => focused?.Transform;

    /// <summary>At a single house, the back key leads to all houses first.</summary>
    public override void OnNavigation()
    {
        if (focused == null)
            base.OnNavigation();
        else if (controls.IsInteractable)
            OnLobbyClicked.Raise();
    }

    /// <summary>Loads the land and the wheel that the event names, or the game's own when they can't be loaded.</summary>
    public async Task Furnish(string land, string raffle)
    {
        ILayout<PartnersMeadow> fields = await Host.Assets.Load<ILayout<PartnersMeadow>>(land) ?? new PartnersMeadowLayout();
        ILayout<WheelControls>? controls = raffle == PartnersWheelLayout.NAME ? null : await Host.Assets.Load<ILayout<WheelControls>>(raffle);
        UntilDestroyed.ThrowIfCancellationRequested();
        meadow = SceneObject.Scene.Add(fields).Behind(this);
        if (controls == null)
            return;

        wheel.SceneObject.Destroy();
        prizeGranter.SceneObject.Destroy();
        PutWheel(controls);
    }

    internal void PutWheel(ILayout<WheelControls> controls)
    {
        wheel = miniGame.Add(controls);
        prizeGranter = miniGame.Add(new WheelBasketLayout(wheel, Currencies.PARTNERS_SPINS, BASKET));
    }

    /// <summary>Ends when the camera has arrived.</summary>
    /// <param name="plot">Null for all plots.</param>
    public async Task LookAt(PartnersPlot? plot)
    {
        focused = plot;
        (plot == null ? miniGame : lobby).Hide();
        await meadow.LookAt(plot);
        (plot == null ? lobby : miniGame).Show();
    }

    /// <summary>Locks or unlocks all controls except the wheel's button, which can still stop auto-play.</summary>
    public void SetInteractable(bool isInteractable)
    {
        controls.IsInteractable = lobbyButton.IsInteractable = isInteractable;
        foreach (Button button in infoButtons)
            button.IsInteractable = isInteractable;
    }
}
