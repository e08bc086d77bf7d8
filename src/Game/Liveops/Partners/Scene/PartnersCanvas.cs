namespace Kestrane.Ombrix;

/// <summary>What can be pressed and read over the houses: all of them together, or one with its wheel. It shows what it is told.</summary>
public sealed class PartnersCanvas() : WheelCanvas("partnersInfoPopup")
{
    private const float BASKET = 132f;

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
    [SceneData] internal Label userName = null!, partnerName = null!;

    /// <summary>Back to all houses, by the button or the back key.</summary>
    public readonly SceneEvent OnLobbyClicked = new();

    private PartnersPlot? focused;

    /// <summary>There once the canvas is furnished.</summary>
    internal PartnersMeadow meadow { get; private set; } = null!;

    protected override Transform? Source => focused?.Transform;

    /// <summary>From one house the back key leads to the others first.</summary>
    public override void OnNavigation()
    {
        if (focused == null)
            base.OnNavigation();
        else if (controls.IsInteractable)
            OnLobbyClicked.Raise();
    }

    /// <summary>Puts the land and the wheel there that the event names. Where one can't be had, there is the game's own.</summary>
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
