namespace Kestrane.Ombrix;

/// <summary>Lets a list fade at an end where it goes on, in place of cutting its rows.</summary>
internal sealed class SoftEdges : Component
{
    private const float HEIGHT = 60f;

    /// <summary>The panel's colours behind the upper and the lower end.</summary>
    private static readonly (Color Upper, Color Lower) panel = (new(255, 248, 235), new(255, 242, 219));

    private ScrollView view = null!;
    private Image above = null!, below = null!;
    private Color upper, lower;

    /// <param name="behind">The colours behind its upper and its lower end, if it doesn't lie on a panel.</param>
    public static void AddTo(ScrollView view, (Color Upper, Color Lower)? behind = null)
    {
        SoftEdges edges = view.With<SoftEdges>();
        (edges.view, (edges.upper, edges.lower)) = (view, behind ?? panel);
        (edges.above, edges.below) = (AddEdge(view, Side.Top), AddEdge(view, Side.Bottom));
        edges.below.Transform.LocalScale = new Vector3(1f, -1f, 1f);
    }

    public override void LateUpdate(float deltaTime)
    {
        float hiddenAbove = view.Content.AnchoredPosition.Y, hiddenBelow = view.Content.Size.Y - view.Rect.Size.Y - hiddenAbove;
        above.Color = new Color(upper, Math.Clamp(hiddenAbove / HEIGHT, 0f, 1f));
        below.Color = new Color(lower, Math.Clamp(hiddenBelow / HEIGHT, 0f, 1f));
    }

    private static Image AddEdge(ScrollView view, Side side)
    {
        Image edge = view.Image("edge").Dock(side, HEIGHT);
        edge.IgnoresPresses = true;
        return edge;
    }
}
