namespace Kestrane.Ombrix;

/// <summary>A tab of the main menu. Its picture rises while its page is selected.</summary>
internal sealed class MenuTabLayout(string id, string name, string pictureName) : CanvasLayout<MenuTab>
{
    private const float PICTURE_SIZE = 108f;
    private const float LOW = 16f, HIGH = 30f;
    private const float QUIET = 0.75f;
    private const float RISE_SECONDS = 0.18f;

    protected override void Build(Rect root, MenuTab tab)
    {
        tab.id = id;
        tab.clickButton = root.With<Button>();
        tab.OnClick.Add(root.Sound("tap").Play);
        tab.unlockingDuration = Gestures.POP_SECONDS;

        CanvasGroup plate = root.Image("tabSelected").Fill(new(Top: -16f)).With<CanvasGroup>();
        Image picture = tab.picture = root.Image(pictureName).Sized(PICTURE_SIZE, PICTURE_SIZE).At(Spot.Middle);
        CanvasGroup caption = root.Text(name, Look.Caption).At(Spot.Bottom, y: 12f).With<CanvasGroup>();

        Animator animator = root.With<Animator>();
        animator.Flag("selected", RISE_SECONDS, t =>
        {
            (plate.Alpha, caption.Alpha) = (t, float.Lerp(QUIET, 1f, t));
            picture.Rect.AnchoredPosition = new Vector2(0f, float.Lerp(LOW, HIGH, t));
            picture.SetScale(float.Lerp(0.82f, 1.12f, t));
        });
        tab.OnTabSelected.Add(() => animator.SetFlag("selected", isSet: true));
        tab.OnTabDeselected.Add(() => animator.SetFlag("selected", isSet: false));

        // The tab reacts to a press even while it can't be selected, for example while prizes are flying.
        tab.OnTabClickedNotInteractable.Add(caption.Beat);

        Image padlock = root.Image("lock").Sized(56f, 56f).At(Spot.Middle, 40f, 2f).PopsIn().Hidden();
        tab.OnLock.Add(padlock.PopIn);
        tab.OnUnlock.Add(padlock.PopOut);
        tab.OnLockedClick.Add(padlock.Beat);

        tab.badge = root.Add(new BadgeLayout()).At(Spot.Top, 52f, -4f);
        tab.newBadge = root.Image("badge").Sized(104f, 60f).At(Spot.Top, 44f, -2f).PopsIn().Hidden();
        tab.newBadge.Text("New", Look.Count);
        tab.specialBadge = root.Image("badge").Sized(64f, 60f).At(Spot.Top, 52f, -4f).PopsIn().Hidden();
        tab.specialBadge.Text("!", Look.Count);
        tab.timer = root.Add(new TabButtonTimerLayout()).At(Spot.Top, y: -84f);
    }
}
