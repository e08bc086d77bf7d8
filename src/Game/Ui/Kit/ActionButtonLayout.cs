namespace Kestrane.Ombrix;

/// <summary>The main button of a stage, with a picture and a word. While it is locked, it is grey, and a press makes it shake.</summary>
internal sealed class ActionButtonLayout(string sign, string word) : CanvasLayout<Interactable>
{
    public const float SIZE = 280f;

    /// <summary>The height of the shadow below the button's face.</summary>
    public const float SHADOW = 20.6f;
    private const float SIGN_SIZE = 136f;
    private const float SINK_SECONDS = 0.08f;
    private const float RISE_SECONDS = 0.2f;

    /// <summary>The share of a long press's time in which a release still counts as a tap.</summary>
    private const float TAP = 0.25f;

    protected override void Build(Rect root, Interactable button)
    {
        Image face = AddFace(root, sign, word);
        button.clickButton = root.With<Button>();
        button.clickButton.OnPress.Add(isDown => Press(face, isDown));
        button.OnClick.Add(root.Sound("tap").Play);
        button.OnLockedClick.Add(root.Sound("error").Play);
        button.OnLockedClick.Add(() => Refuse(face));
        button.OnLock.Add(() => Paint(Color.LightGray));
        button.OnUnlock.Add(() => Paint(Color.White));

        void Paint(Color color)
        {
            foreach (Image part in face.SceneObject.GetAllBelow<Image>())
                part.Color = color;
        }
    }

    /// <summary>Adds only the face, for buttons with their own behaviour.</summary>
    public static Image AddFace(Rect root, string sign, string word) => AddFace(root, sign, word, out _, out _);

    public static Image AddFace(Rect root, string sign, string word, out Image picture, out Label label)
    {
        root.Sized(SIZE, SIZE);
        Image face = root.Image("build").Fill();
        picture = face.Image(sign).Sized(SIGN_SIZE, SIGN_SIZE).At(Spot.Middle, y: 34f);
        label = face.Text(word, Look.Number).At(Spot.Bottom, y: 52f);
        return face;
    }

    /// <summary>A tap plays one turn; a long press starts auto-play, which the next press stops.</summary>
    /// <param name="label">The face's word. During auto-play, it tells that a press stops that.</param>
    public static void AddAutoPlay(PlayButton button, Image face, Label label, float holdSeconds)
    {
        string word = label.Text;
        button.requiredHoldTime = holdSeconds;
        button.OnButtonDown.Add(() => Press(face, isDown: true));
        button.OnButtonReleased.Add(() => Press(face, isDown: false));
        button.OnInactiveClick.Add(face.Sound("error").Play);
        button.OnInactiveClick.Add(() => Refuse(face));
        button.OnAutoPlayOn.Add(() => Say("STOP"));
        button.OnAutoPlayOff.Add(() => Say(word));
        AddHoldRing(button, face, holdSeconds);

        void Say(string text)
        {
            label.Text = text;
            face.Beat();
        }
    }

    /// <summary>A ring that closes around the button until auto-play begins. A short tap doesn't show it.</summary>
    private static void AddHoldRing(PlayButton button, Image face, float holdSeconds)
    {
        Image ring = face.Image("buildEnergy").Fill(new(Bottom: SHADOW)).Hidden();
        ring.FillShape = FillShape.Clockwise;
        ring.With<Animator>().State("Hold", holdSeconds).Track(t => ring.FillAmount = t, new Curve((0f, 0f), (TAP, 0f), (1f, 1f)));
        button.OnPressAndHoldStarted.Add(ring.Show);
        button.OnPressAndHoldEnded.Add(ring.Hide);
        button.OnButtonReleased.Add(ring.Hide);
    }

    public static void Press(Image face, bool isDown) =>
        face.Transform.ScaleTo(isDown ? 0.92f : 1f, isDown ? SINK_SECONDS : RISE_SECONDS, isDown ? null : Curve.OutBack);

    /// <summary>Shakes the button, as a sign that it is locked.</summary>
    public static void Refuse(Image face) => face.Animate(
        RISE_SECONDS, t => face.Rect.AnchoredPosition = new Vector2(14f * MathF.Sin(t * 3f * MathF.Tau) * (1f - t), 0f), Curve.Linear);
}
