namespace Kestrane.Ombrix;

/// <summary>One of the nine chests of a steal.</summary>
public sealed class StealGameItem : Component
{
    private const float PRESS_SECONDS = 0.06f, OPEN_SECONDS = 0.18f;

    /// <summary>The chest shakes before it opens, the longer the more chests are open.</summary>
    private const float TEASE_SECONDS = 0.07f, TEASE_DEGREES = 5f, TEASES_PER_SECOND = 9f;
    private const float RISE = 130f, RATTLE = 16f, RINGS_PER_SECOND = 11f;

    private static readonly Color shade = new(150, 146, 190);

    [SceneData] internal Button button = null!;
    [SceneData] internal Image box = null!;
    [SceneData] internal Rect clock = null!;
    [SceneData] internal Label amount = null!;

    private string closed = "";

    public bool IsOpen { get; private set; }

    /// <param name="picture">The name of the closed chest's picture. The names of the open and the empty one begin with it.</param>
    public void Render(string picture) => Show(closed = picture);

    /// <param name="number">The number of open chests, including this one. If 0, the chest opens without shaking.</param>
    public Task Open(int number = 0) => Open($"{closed}Open", number);

    public Task OpenAsJackpot(int number) => Open("chestGoldOpen", number);

    /// <summary>Opens the chest that holds the alarm, and no coins.</summary>
    public Task OpenAsAlarm(int number) => Open($"{closed}Empty", number);

    /// <summary>Disables a chest that can't be opened any more.</summary>
    public void Dim()
    {
        button.IsInteractable = false;
        box.Color = shade;
    }

    /// <summary>Shows the chest empty, after its coins went into the sack.</summary>
    /// <param name="coins">The number to show; 0 shows none.</param>
    public void LeaveEmpty(long coins = 0)
    {
        Dim();
        Show($"{closed}Empty");
        if (coins == 0)
            return;

        amount.Text = Conversion.FormatNumber(coins, NumberFormat.Billion, 3);
        amount.PopIn();
    }

    public Rect Ring(float seconds)
    {
        clock.PopIn();
        clock.Animate(seconds, t =>
        {
            clock.AnchoredPosition = new Vector2(0f, RISE * MathF.Min(1f, t * 6f));
            clock.Transform.LocalAngles = new Vector3(0f, 0f, RATTLE * MathF.Sin(t * seconds * RINGS_PER_SECOND * MathF.Tau));
        }, Curve.Linear);
        return clock;
    }

    private async Task Open(string picture, int number)
    {
        IsOpen = true;
        button.IsInteractable = false;
        float seconds = TEASE_SECONDS * number;
        await box.Animate(seconds, t => box.Transform.LocalAngles =
            new Vector3(0f, 0f, TEASE_DEGREES * MathF.Sin(t * seconds * TEASES_PER_SECOND * MathF.Tau) * (1f - t)), Curve.Linear);

        await box.Animate(PRESS_SECONDS, Squash);
        Show(picture);
        await box.Animate(OPEN_SECONDS, t => Squash(1f - t), Curve.OutBack);

        void Squash(float t) => box.Transform.LocalScale = new Vector3(1f + 0.08f * t, 1f - 0.16f * t, 1f);
    }

    private void Show(string picture) => box.Picture = Host.Assets.GetPicture(picture);
}
