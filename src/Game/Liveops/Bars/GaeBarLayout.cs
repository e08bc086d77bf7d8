namespace Kestrane.Ombrix;

/// <summary>An event's bar with the picture of its points. Points that have just arrived are shown as a number over its beginning.</summary>
/// <param name="dye">The event's colour.</param>
/// <param name="sign">The picture of the points, unless the event brings its own.</param>
/// <param name="isFlat">True for the head of the board, where a press opens the bar's popup.</param>
/// <param name="isLarge">True for larger prizes, as in the event's popup.</param>
internal sealed class GaeBarLayout(
    string dye = "Gold", string sign = "star", float width = 600f, bool hasStops = true, bool isFlat = true, bool isLarge = false)
    : CanvasLayout<GaeBar>
{
    /// <summary>The place for the extra reward beside and below the bar.</summary>
    private static readonly float beside = Place.ExtraReward.X, below = Place.ExtraReward.Y - Place.Bar.Y;
    private static readonly TextStyle small = Look.Caption with { Size = 30f, OutlineWidth = 4f };

    /// <summary>The margin includes the parts that hang below the bar.</summary>
    private static readonly Insets boardMargin = new(-12f, -8f, -12f, -58f);

    private const float BOOSTER_SIZE = 78f;

    protected override void Build(Rect root, GaeBar bar)
    {
        // On the board the numbers would be hard to read before the background.
        if (isFlat)
            root.Image("chip").Fill(boardMargin).IgnoresPresses = true;
        new PrizeBarLayout(dye, hasStops, sign, width, isFlat: isFlat, isLarge: isLarge).Dress(root, bar);
        root.PopsIn();
        if (isFlat)
        {
            bar.clickButton = root.With<Button>();
            bar.OnClick.Add(root.Sound("tap").Play);
        }

        Image points = bar.amountCounter.picture!.SceneObject.Get<Image>()!.PictureId("");

        // In events' scenes, the bar lies at the upper edge of the screen.
        bar.amountGivenText = points.GivenAmount(isFlat ? Spot.Top : Spot.Middle);
        AddPadlock(points, bar);
        if (isFlat)
        {
            bar.timeText = root.Text("", small).At(Spot.Bottom, y: -50f);
            bar.timeText.With<HurryLook>().digits = bar.timeText;
            bar.extraRewardPanel = root.Add(new GaeExtraRewardLayout()).At(Spot.Top, beside, below).Hidden();
            AddBooster(points, bar);
        }

        (bar.timeUntilNewAnimation, bar.timeUntilBarActive, bar.beforeReloadDelay) = (0f, Gestures.POP_SECONDS, 0.2f);
        bar.showPrizeEffectFromBar = true;
        bar.OnReload.Add(points.Beat);
        bar.OnExit.Add(root.PopOut);
    }

    /// <summary>The padlock is shown until the event is open.</summary>
    private static void AddPadlock(Image points, GaeBar bar)
    {
        Image padlock = points.Image("lock").Sized(64f, 64f).At(Spot.Middle).PopsIn().Hidden();
        bar.unlockText = bar.Text("Opens on island {0}", small).At(Spot.Bottom, y: -50f).Hidden();
        bar.OnLock.Add(padlock.Show);
        bar.OnLock.Add(bar.unlockText.Show);
        bar.OnUnlock.Add(padlock.Hide);
        bar.OnUnlock.Add(bar.unlockText.Hide);
        bar.OnLockedClick.Add(padlock.Beat);
        bar.OnUnlocking.Add(padlock.PopOut);
        bar.unlockingDuration = 0.4f;
    }

    private static void AddBooster(Image points, GaeBar bar)
    {
        Rect booster = points.Area().Sized(BOOSTER_SIZE, BOOSTER_SIZE).At(Spot.TopLeft, -40f, -26f).PopsIn().Hidden();
        bar.GameBoosterTimer = booster.Area().With<Timer>();
        booster.BoosterFace("BarBreaker", BOOSTER_SIZE, bar.GameBoosterTimer, isOnBar: true).At(Spot.Middle);
        bar.BoosterInfoButton = booster.With<Button>();
        bar.GameBooster = booster.SceneObject;
        bar.OnAddingBooster.Add(booster.Beat);
        bar.OnDeactivateBooster.Add(booster.PopOut);
        bar.deactivateBoosterDelay = Gestures.POP_SECONDS;
    }
}
