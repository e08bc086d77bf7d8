namespace Kestrane.Ombrix;

/// <summary>One of nine. What is in it shows when its lid is open.</summary>
public sealed class StealGameItem : Component
{
    private const float PRESS_SECONDS = 0.06f, OPEN_SECONDS = 0.18f;

    /// <summary>The more chests are open already, the longer it seems to think about it.</summary>
    private const float TEASE_SECONDS = 0.07f, TEASE_DEGREES = 5f, TEASES_PER_SECOND = 9f;
    private const float RISE = 130f, RATTLE = 16f, RINGS_PER_SECOND = 11f;

    private static readonly Color shade = new(150, 146, 190);

    [SceneData] internal Button button = null!;
    [SceneData] internal Image box = null!;
    [SceneData] internal Rect clock = null!;
    [SceneData] internal Label amount = null!;

    public bool IsOpen { get; private set; }

    /// <param name="picture">What it looks like closed.</param>
    public void Render(string picture) => box.Picture = Host.Assets.GetPicture(picture);

    /// <param name="picture">What it looks like open.</param>
    /// <param name="number">How many are open with it. Without one it doesn't tease.</param>
    public async Task Open(string picture, int number = 0)
    {
        IsOpen = true;
        button.IsInteractable = false;
        float seconds = TEASE_SECONDS * number;
        await box.Animate(seconds, t => box.Transform.LocalAngles =
            new Vector3(0f, 0f, TEASE_DEGREES * MathF.Sin(t * seconds * TEASES_PER_SECOND * MathF.Tau) * (1f - t)), Curve.Linear);
        await box.Animate(PRESS_SECONDS, Squash);
        box.Picture = Host.Assets.GetPicture(picture);
        await box.Animate(OPEN_SECONDS, t => Squash(1f - t), Curve.OutBack);

        void Squash(float t) => box.Transform.LocalScale = new Vector3(1f + 0.08f * t, 1f - 0.16f * t, 1f);
    }

    /// <summary>There is nothing to be had from it any more.</summary>
    public void Dim()
    {
        button.IsInteractable = false;
        box.Color = shade;
    }

    /// <summary>Its coins are in the sack now.</summary>
    public void LeaveEmpty(long coins)
    {
        Dim();
        amount.Text = Conversion.FormatNumber(coins, NumberFormat.Billion, 3);
        amount.PopIn();
    }

    /// <summary>An alarm clock was in it.</summary>
    public Rect Ring(float seconds)
    {
        Dim();
        clock.PopIn();
        clock.Animate(seconds, t =>
        {
            clock.AnchoredPosition = new Vector2(0f, RISE * MathF.Min(1f, t * 6f));
            clock.Transform.LocalAngles = new Vector3(0f, 0f, RATTLE * MathF.Sin(t * seconds * RINGS_PER_SECOND * MathF.Tau));
        }, Curve.Linear);
        return clock;
    }
}
