namespace Kestrane.Ombrix;

/// <summary>
/// Animations that the content can choose: "Movements/Hover", "Movements/Swing" and "Movements/Hop". They are for elements without a
/// position of their own.
/// </summary>
[Asset("Movements/")]
internal sealed class Movements : IAssetSet<IAnimation>
{
    private const float HOVER = 24f, SWING = 9f, HOP = 60f;

    public IAnimation? Make(string name) => name switch
    {
        "Hover" => new Movement(4f, (area, t) => area.AnchoredPosition = new Vector2(0f, HOVER * MathF.Sin(t * MathF.Tau))),
        "Swing" => new Movement(5f, (area, t) => area.Transform.LocalAngles = new Vector3(0f, 0f, SWING * MathF.Sin(t * MathF.Tau))),
        "Hop" => new Movement(1.6f, (area, t) => area.AnchoredPosition = new Vector2(0f, HOP * MathF.Max(0f, MathF.Sin(t * MathF.Tau)))),
        _ => null,
    };

    private sealed class Movement(float seconds, Action<Rect, float> pose) : IAnimation
    {
        public void Describe(Animator animator)
        {
            // The previous animation may have stopped anywhere.
            (animator.Rect.AnchoredPosition, animator.Transform.LocalAngles) = (Vector2.Zero, Vector3.Zero);
            animator.State("Move", seconds).Loop().Track(t => pose(animator.Rect, t), Curve.Linear);
        }
    }
}
