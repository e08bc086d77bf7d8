namespace Kestrane.Ombrix;

/// <summary>
/// A speech bubble over a figure. It is drawn on the window, so that nothing in the world covers it, and just below the stage's screen.
/// </summary>
internal sealed class Speech : Component
{
    private const float MAX_WIDTH = 460f;

    /// <summary>The distance to the edges of the screen.</summary>
    private const float MARGIN = 14f;

    /// <summary>The distance from the side of the bubble to its tip.</summary>
    private const float TIP = 66f;
    private static readonly Insets padding = new(44f, 30f, 44f, 58f);

    /// <summary>The offset from the head as the camera sees it: above the helmet, and in front of it.</summary>
    private static readonly Vector3 overHead = new(0f, 0.56f, -0.6f);

    [SceneData] internal Camera? camera;

    /// <summary>The height of the middle of the head.</summary>
    [SceneData] internal float height;

    /// <summary>The space to keep free at the screen's upper edge.</summary>
    [SceneData] internal float ceiling;

    /// <summary>The same at the left and the right edge.</summary>
    [SceneData] internal float sides;

    private Rect? canvas;
    private CanvasGroup all = null!;
    private Rect bubble = null!;
    private Image paper = null!;
    private Label words = null!;

    /// <summary>A text that was set while the figure was hidden, and is shown with it.</summary>
    private string? waiting;

    public override void Created()
    {
        base.Created();
        canvas = SceneObject.Scene.AddCanvas("Speech", FindScreenOrder() - 1);
        all = canvas.With<CanvasGroup>();
        bubble = canvas.Row(padding: padding).At(Spot.Middle).PopsIn().Hidden();
        paper = bubble.Image("bubbleSpeech").Fill();
        paper.IgnoresPresses = true;
        words = bubble.Text("", Look.Strong with { Size = 50f });
    }

    public override void Enabled()
    {
        base.Enabled();
        canvas!.Show();
        if (waiting != null)
            Say(waiting);
    }

    public override void Disabled()
    {
        base.Disabled();
        if (canvas.Exists())
            canvas.Hide();
    }

    public override void Destroyed()
    {
        base.Destroyed();
        if (canvas.Exists())
            canvas.SceneObject.Destroy();
    }

    /// <summary>Shows a text, unless the figure has been destroyed.</summary>
    public void Say(string text)
    {
        if (!this.Exists())
            return;

        waiting = canvas.Exists() && SceneObject.IsActiveInScene ? null : text;
        if (waiting != null)
            return;

        words.Text = text;
        words.Sized();
        if (words.Rect.Size.X > MAX_WIDTH)
            words.Sized(MAX_WIDTH);

        // The bubble extends towards the middle of the screen, where there is room. From the middle itself, it extends away from the name
        // in the upper left.
        bool isOnRight = FindHead().X > TIP;
        float tip = TIP / bubble.Size.X;
        bubble.Pivot = new Vector2(isOnRight ? 1f - tip : tip, 0f);
        paper.Transform.LocalScale = new Vector3(isOnRight ? -1f : 1f, 1f, 1f);
        StayOverHead();
        bubble.Hide();
        bubble.PopIn();
    }

    public override void LateUpdate(float deltaTime)
    {
        // The world of an event may cover this one.
        all.Alpha = camera.Exists() && camera.IsCovered ? 0f : 1f;
        StayOverHead();
    }

    public void End()
    {
        waiting = null;
        if (bubble.Exists())
            bubble.PopOut();
    }

    private int FindScreenOrder() => (SceneObject.GetAbove<StageView>()?.screen?.Transform as Rect)?.Outermost.Order ?? 0;

    private void StayOverHead()
    {
        Vector2 room = canvas!.Size / 2f - new Vector2(MARGIN + sides, MARGIN), size = bubble.Size, pivot = bubble.Pivot * size;
        Vector2 place = Vector2.Max(Vector2.Min(FindHead(), room - new Vector2(0f, ceiling) - size + pivot), pivot - room);
        bubble.Position = new Vector3(place, 0f);
    }

    /// <summary>Relative to the middle of the canvas.</summary>
    private Vector2 FindHead()
    {
        if (!camera.Exists())
            return Vector2.Zero;

        Vector3 over = Vector3.Transform(overHead * Transform.WorldScale.Y, camera.Transform.Rotation);
        Vector3 place = canvas!.FromWindow(camera.ToWindow(Transform.ToWorld(new Vector3(0f, height, 0f)) + over));
        return new Vector2(place.X, place.Y);
    }
}
