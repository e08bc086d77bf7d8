using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>A tile of the ring, with its prize on a sign above it.</summary>
public sealed class DiceSteppingStone : Component
{
    private const float GROW_SECONDS = 0.3f, TURN_SECONDS = 0.35f, SINK_SECONDS = 0.22f, DEPTH = 0.09f;

    [SceneData] internal MeshView slab = null!, daisies = null!;
    [SceneData] internal Sign sign = null!;

    /// <summary>Raised when the piece arrives at the tile, and when it leaves.</summary>
    public readonly SceneEvent OnActive = new(), OnInActive = new();

    /// <summary>The picture that is shown until the prize's own is loaded.</summary>
    private const string UNKNOWN = "gift";

    private string prize = "";

    internal DiceTilePrize? Shown { get; private set; }
    private bool isGolden;

    /// <param name="pattern">Null for an empty tile.</param>
    public void RenderPrize(DiceTilePrize? pattern, bool isGolden)
    {
        (Shown, prize, this.isGolden) = (pattern, pattern?.Kind ?? "", isGolden);
        slab.Mesh = DiceForms.TileFor(prize, isGolden);
        daisies.SceneObject.SetActive(prize == "");
        if (pattern != null && prize != "")
        {
            sign.Show(DiceForms.HasTile(prize) ? prize : UNKNOWN, pattern.Amount);
            if (pattern.Images is { Count: > 0 } images)
                ShowPicture(pattern, DynamicImageHolder.FindById(images, "currency_sprite") ?? images[0]).Forget("Drawing a tile's prize");
        }

        ShowPrize(prize != "");
    }

    /// <summary>Hides the prize while the piece stands on the tile.</summary>
    public void ShowPrize(bool isShown) => sign.SceneObject.SetActive(isShown && prize != "");

    /// <summary>Lets the tile pop out of the ground.</summary>
    public void ShowTile(float delay) => After(delay, () => this.Animate(GROW_SECONDS, this.SetScale, Curve.OutBack)).Forget("Showing a tile");

    /// <summary>Turns the tile over to its golden side.</summary>
    public void TurnGolden(float delay) => After(delay, () =>
    {
        float start = Transform.LocalPosition.Y;
        this.Animate(TURN_SECONDS, t =>
        {
            slab.Mesh = DiceForms.TileFor(prize, isGolden || t > 0.5f);
            Transform.LocalAngles = new Vector3(180f * t + (t > 0.5f ? 180f : 0f), 0f, 0f);
            Transform.LocalPosition = Transform.LocalPosition with { Y = start + 0.8f * MathF.Sin(t * MathF.PI) };
        }, Curve.Smooth);
    }).Forget("Turning a tile to gold");

    public void Pulse() => sign.Beat();

    /// <summary>Lets the tile sink a little under the piece.</summary>
    public void Land()
    {
        ShowPrize(false);
        OnActive.Raise();
        slab.Animate(SINK_SECONDS, t => slab.Transform.LocalPosition = new Vector3(0f, -DEPTH * MathF.Sin(t * MathF.PI), 0f), Curve.Linear);
    }

    public void Release()
    {
        ShowPrize(true);
        OnInActive.Raise();
    }

    private async Task ShowPicture(DiceTilePrize pattern, Dictionary<string, object?> image)
    {
        if (await Pictures.Of(Host).LoadSprite(image) is { } picture && this.Exists() && Shown == pattern)
            sign.Picture = picture;
    }

    private async Task After(float delay, Action begin)
    {
        await Clock.GameDelay(delay, UntilDestroyed);
        begin();
    }
}
