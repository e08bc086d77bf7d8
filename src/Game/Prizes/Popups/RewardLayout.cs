namespace Kestrane.Ombrix;

/// <summary>The common layout of popups with prizes: light from behind, the prizes in front of it, and a button to take them.</summary>
internal abstract class RewardLayout<TPopup> : CanvasLayout<TPopup> where TPopup : RewardClaimPopup, new()
{
    private const float PRIZE_SIZE = 230f;
    private const float PRIZES_HEIGHT = 300f;

    /// <summary>A single prize is shown larger, on a plate.</summary>
    private const float PLATE_SIZE = 500f, SINGLE_GROWTH = 1.42f;

    /// <summary>More prizes than fit in one line are shown smaller, in several lines.</summary>
    private const int LONGEST_LINE = 4;
    private const float MANY_SHRINKAGE = 0.82f;
    private const float CLOSE_SECONDS = 0.15f;

    /// <summary>Seconds between the prizes and the button.</summary>
    private const float BUTTON_DELAY = 0.3f;

    protected const float PICTURE_SIZE = 380f;

    protected abstract string Title { get; }
    protected virtual string ButtonText => "Collect";

    /// <summary>Whether the button closes the popup. If not, its caller does.</summary>
    protected virtual bool ClosesOnClaim => true;

    /// <summary>Offers have a close button, because the player may decline them.</summary>
    protected virtual bool HasCloseButton => false;

    /// <summary>Seconds before the prizes appear.</summary>
    protected virtual float SecondsToPrizes => 0.25f;

    /// <summary>Adds a picture below the prizes, such as the chest that they come from.</summary>
    protected virtual void AddPicture(Rect stage, TPopup popup) { }

    protected override void Build(Rect root, TPopup popup)
    {
        popup.id = GetType().GetCustomAttribute<AssetAttribute>()?.Name ?? "";
        popup.canvasGroup = root.With<CanvasGroup>();
        root.Fill().Shade();

        Rect light = root.StageLight(1900f);
        Rect stage = root.Column(gap: 36f);
        Image ribbon = stage.Banner(Title, "ribbon", 820f, out popup.ribbonText).PopsIn();

        Rect place = stage.Area().Sized(Panels.POPUP_WIDTH, PRIZES_HEIGHT);
        Image plate = place.Plate(PLATE_SIZE).Hidden().PopsIn();
        PrizePanel prizes = popup.prizepanel = place.PrizesInLines(PRIZE_SIZE, LONGEST_LINE);
        bool isSingle = false;
        prizes.OnShown.Add(count =>
        {
            isSingle = count == 1;
            if (!isSingle)
                plate.Hide();
            int lines = (count + LONGEST_LINE - 1) / LONGEST_LINE;
            float scale = isSingle ? SINGLE_GROWTH : count < LONGEST_LINE ? 1f : MANY_SHRINKAGE;
            place.Sized(Panels.POPUP_WIDTH, isSingle ? PLATE_SIZE : Math.Max(1, lines) * scale * PRIZES_HEIGHT);
            prizes.SetScale(scale);
        });
        popup.prizeWords = stage.Text("", Look.Hint).Hidden();
        AddPicture(stage, popup);
        popup.claim = stage.Area().Sized(Panels.POPUP_WIDTH, 160f).MainButton(ButtonText, Look.Green).PopsIn();

        Particles confetti = place.Particles("confettiBit", burst: 70);
        confetti.Colors = Look.Confetti;
        SoundSource fanfare = root.Sound("fanfare");

        var arrival = new Curve((0f, 0.3f), (SecondsToPrizes / (SecondsToPrizes + BUTTON_DELAY), 0.6f), (1f, 1f));
        root.With<Animator>().State("In", SecondsToPrizes + BUTTON_DELAY)
            .Track(t => popup.canvasGroup.Alpha = t, new Curve((0f, 0f), (0.3f, 1f)))
            .Track(light.SetScale, arrival)
            .At(0f, prizes.Hide)
            .At(0f, plate.Hide)
            .At(0f, popup.claim.Hide)
            .At(SecondsToPrizes, prizes.Show)
            .At(SecondsToPrizes, () => plate.SceneObject.SetActive(isSingle))
            .At(SecondsToPrizes, confetti.Play)
            .At(SecondsToPrizes, fanfare.Play)
            .At(SecondsToPrizes + BUTTON_DELAY, popup.claim.PopIn);

        popup.allowNativeBackAction = HasCloseButton;
        if (HasCloseButton)
            popup.close = ribbon.RoundButton(Look.Cross).At(Spot.TopRight, -40f, -20f);
        if (ClosesOnClaim)
            popup.OnClaimClick.Add(popup.Close);
        popup.FadesAway(CLOSE_SECONDS);
    }
}
