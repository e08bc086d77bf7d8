namespace Kestrane.Ombrix;

/// <summary>Clouds that close over the screen from both sides, with a picture of the destination.</summary>
internal sealed class TransitionCanvasLayout(string picture = "bridge", string sceneId = "") : CanvasLayout<TransitionCanvas>
{
    private const float SECONDS = 0.7f;
    private const float PICTURE_SIZE = 320f, TITLE_SIZE = 200f;

    protected override void Build(Rect root, TransitionCanvas canvas)
    {
        canvas.sceneId = sceneId;
        canvas.openTime = canvas.closeFinishTime = SECONDS;
        root.Fill().Hidden();

        Action<float> close = root.Clouds();
        Image sign = root.Image(picture).Sized(PICTURE_SIZE, PICTURE_SIZE).At(Spot.Middle).PictureId("transition");
        sign.KeepsAspect = true;

        // The title is a picture from the server, and there is no default.
        Image title = root.Image("white").Sized(TITLE_SIZE, TITLE_SIZE)
            .At(Spot.Middle, y: (PICTURE_SIZE + TITLE_SIZE) / 2f).PictureId("transition_title");
        (title.Picture, title.KeepsAspect) = (null, true);

        canvas.cover = root.Button().Fill(Panels.BEYOND);

        void Cover(float share)
        {
            close(share);
            float size = Math.Clamp((share - 0.7f) / 0.3f, 0f, 1f);
            sign.SetScale(size);
            title.SetScale(size);
        }
        Animator animator = root.With<Animator>();
        animator.State("In", SECONDS).Track(Cover, Curve.Smooth);
        AnimatorState leave = animator.State("Out", SECONDS).Track(Cover, new Curve((0f, 1f), (1f, 0f)));
        SoundSource wind = root.Sound("whoosh");
        canvas.OnClose.Add(() =>
        {
            // If the canvas was never visible, there is nothing to animate.
            if (!canvas.SceneObject.IsActiveInScene)
                return;

            leave.Play();
            wind.Play();
        });
    }
}
