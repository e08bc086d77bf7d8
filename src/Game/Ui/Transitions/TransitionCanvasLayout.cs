namespace Kestrane.Ombrix;

/// <summary>Banks of clouds that close over the screen from both sides, with a picture of where they lead to.</summary>
internal sealed class TransitionCanvasLayout(string picture = "bridge", string sceneId = "") : CanvasLayout<TransitionCanvas>
{
    private const float SECONDS = 0.7f;

    /// <summary>Wide enough to reach over the middle of the widest window.</summary>
    private const float BANK_WIDTH = 1080f;
    private const float PICTURE_SIZE = 320f;

    protected override void Build(Rect root, TransitionCanvas canvas)
    {
        canvas.sceneId = sceneId;
        canvas.openTime = canvas.closeFinishTime = SECONDS;
        root.Fill().Hidden();

        (Rect Bank, float Side, float Closed)[] banks =
        [
            (Bank(root, "cloudBankFar", isMirrored: false), -1f, 180f), (Bank(root, "cloudBankFar", isMirrored: true), 1f, 180f),
            (Bank(root, "cloudBank", isMirrored: false), -1f, 255f), (Bank(root, "cloudBank", isMirrored: true), 1f, 255f),
        ];
        Image sign = root.Image(picture).Sized(PICTURE_SIZE, PICTURE_SIZE).At(Spot.Middle);
        sign.KeepsAspect = true;

        void Cover(float share)
        {
            float away = (root.Size.X + BANK_WIDTH) / 2f + 40f;
            foreach ((Rect bank, float side, float closed) in banks)
                bank.AnchoredPosition = new Vector2(side * float.Lerp(away, closed, share), 0f);
            sign.SetScale(Math.Clamp((share - 0.7f) / 0.3f, 0f, 1f));
        }
        Animator animator = root.With<Animator>();
        animator.State("In", SECONDS).Track(Cover, Curve.Smooth);
        AnimatorState leave = animator.State("Out", SECONDS).Track(Cover, new Curve((0f, 1f), (1f, 0f)));
        SoundSource wind = root.Sound("whoosh");
        canvas.OnClose.Add(() =>
        {
            // One that never covered anything has nothing to show.
            if (!canvas.SceneObject.IsActiveInScene)
                return;

            leave.Play();
            wind.Play();
        });

        DynamicImage shown = sign.With<DynamicImage>();
        shown.image = sign;
        canvas.dynamicImageHolder = root.With<DynamicImageHolder>();
        canvas.dynamicImageHolder.dynamicImages.Add(shown);
    }

    private static Rect Bank(Rect root, string picture, bool isMirrored)
    {
        Rect bank = root.Image(picture).Dock(Side.Left, BANK_WIDTH).Rect;
        (bank.AnchorMin, bank.AnchorMax) = (new Vector2(0.5f, 0f), new Vector2(0.5f, 1f));
        bank.LocalScale = new Vector3(isMirrored ? -1f : 1f, 1f, 1f);
        return bank;
    }
}
