namespace Kestrane.Ombrix;

/// <summary>A tile of a <see cref="Grid"/>. Tiles from the same template match.</summary>
public sealed class Tile : PoolableSpriteRenderer
{
    [SceneData] internal float speed = 10f, matchedDelay = 0.3f;
    [SceneData] internal Curve easeType = Curve.InQuad;

    private Tween? movement;
    private int falls, placings;

    /// <summary>New tiles lie on top until they have a place.</summary>
    private int layer = int.MaxValue;

    /// <summary>These events are for the tile's layout, which raises <see cref="OnClick"/> from its button.</summary>
    public SceneEvent OnClick { get; } = new();
    public SceneEvent OnNotMatched { get; } = new();
    public SceneEvent OnMatched { get; } = new();
    public SceneEvent OnFalling { get; } = new();
    public SceneEvent OnFallingEnd { get; } = new();
    public SceneEvent OnHint { get; } = new();
    public SceneEvent OnCloseHint { get; } = new();

    public bool IsBlasted { get; private set; }

    /// <summary>The badge that pays for a blast. The grid itself doesn't use it.</summary>
    public string BadgeId { get; internal set; } = "";
    public bool WaitForPrize { get; internal set; }
    public bool StartMoveFromRight { get; internal set; }
    public bool CalculateOffsetsForMovement { get; internal set; }

    public void NotMatched() => OnNotMatched.Raise();

    public void Hint(bool isHint) => (isHint ? OnHint : OnCloseHint).Raise();

    public void TurnOff() => Return();

    /// <summary>Completes when the tile has disappeared.</summary>
    public async Task Matched()
    {
        int placing = placings;
        OnMatched.Raise();
        IsBlasted = true;
        OnCloseHint.Raise();
        await Clock.GameDelay(matchedDelay);

        // In the meantime, a new round may have placed the tile again.
        if (this.Exists() && placing == placings)
            TurnOff();
    }

    /// <summary>Completes when the tile has landed, or is hidden on the way.</summary>
    public async Task Fall(Vector3 destination, float timeBeforeMove)
    {
        int fall = ++falls;
        float seconds = Vector3.Distance(Transform.Position, destination) / speed;
        await Clock.GameDelay(timeBeforeMove);
        if (!this.Exists() || fall != falls)
            return;

        OnFalling.Raise();
        await (movement = Transform.MoveTo(Transform.Position with { Y = destination.Y }, seconds, easeType));
        if (this.Exists() && fall == falls)
            OnFallingEnd.Raise();
    }

    public override void Disabled()
    {
        falls++;
        movement?.Stop();
    }

    /// <summary>Places the tile in a cell.</summary>
    /// <param name="layerNumber">Tiles with a higher number lie on top.</param>
    internal void Render(int layerNumber)
    {
        placings++;
        IsBlasted = false;
        OnCloseHint.Raise();
        layer = layerNumber;
        Transform.SiblingIndex = Transform.Parent!.Children.Count(
            other => other != Transform && other.SceneObject.Get<Tile>() is { } tile && tile.layer <= layerNumber);
    }
}
