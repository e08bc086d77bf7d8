namespace Kestrane.Ombrix;

/// <summary>A round plate with a face. It grows and turns golden while its page is open. An unknown animal is a shadow.</summary>
internal sealed class CharacterTabLayout : CanvasLayout<CharacterTab>
{
    public const float HEIGHT = 196f;
    private const float WIDTH = 160f, SIZE = 144f, GROWTH = 0.3f, NAME_Y = 4f;
    private const float GROW_SECONDS = 0.16f, SHAKE_SECONDS = 0.3f;

    protected override void Build(Rect root, CharacterTab tab)
    {
        root.Sized(WIDTH, HEIGHT);
        tab.clickButton = root.With<Button>();
        tab.OnTabClicked.Add(root.Sound("tap").Play);

        Image plate = root.Image("stickerBlue").Sized(SIZE, SIZE).At(Spot.Middle);
        tab.card = plate.With<Card>();
        tab.card.image = plate.Image("unknown").Sized(SIZE * 0.72f, SIZE * 0.72f).At(Spot.Middle, y: 4f);
        tab.card.lockColor = Look.Unknown;

        Image tick = plate.Image("tick").Sized(56f, 56f).At(Spot.TopRight, -6f, -2f).Hidden();
        Image paw = plate.Image("dot").Sized(62f, 62f).At(Spot.TopRight, -8f, -6f).Hidden();
        paw.Image("paw").Sized(44f, 44f).At(Spot.Middle);
        Image padlock = plate.Image("lock").Sized(52f, 52f).At(Spot.TopRight, -4f, -4f).Hidden();
        Label name = root.Text("", Look.Caption).Sized(WIDTH).At(Spot.Bottom, y: NAME_Y);
        name.IsOneLine = true;
        tab.card.txt = name.With<TextHolder>();
        tab.card.txt.textEl = name;
        tab.OnPlaying.Add(isPlaying => tick.SceneObject.SetActive(isPlaying));
        tab.OnGuest.Add(isGuest =>
        {
            paw.SceneObject.SetActive(isGuest);
            tab.card.unlockColor = isGuest ? Look.Unknown : Color.White;
        });
        tab.OnLock.Add(padlock.Show);
        tab.OnUnlock.Add(padlock.Hide);
        tab.OnTabClickedNotInteractable.Add(() => root.Animate(SHAKE_SECONDS, t => plate.Rect.AnchoredPosition = Shake(t), Curve.Linear));

        tab.tooltip = root.With<PrizeTooltip>();
        tab.OnTabClickedNotInteractable.Add(tab.tooltip.Open);

        Animator animator = root.With<Animator>();
        animator.Flag("selected", GROW_SECONDS, t => plate.SetScale(1f + GROWTH * t));
        tab.OnTabSelected.Add(() => Select(isSelected: true));
        tab.OnTabDeselected.Add(() => Select(isSelected: false));

        void Select(bool isSelected)
        {
            animator.SetFlag("selected", isSelected);
            plate.Picture = plate.Host.Assets.GetPicture(isSelected ? "buttonRoundGold" : "stickerBlue");
        }
    }

    private static Vector2 Shake(float t) => new(10f * MathF.Sin(t * 3f * MathF.Tau) * (1f - t), 0f);
}
