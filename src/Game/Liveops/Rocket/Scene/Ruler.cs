using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>The scale for the rocket's altitude. Its marks run past the pilot's face.</summary>
internal sealed class Ruler : Component
{
    public const int MARKS = 9;
    private const float GAP = 120f;
    private const float TOP = 440f;

    [SceneData] internal List<(Rect Mark, Label Height)> marks = [];
    [SceneData] internal Rect best = null!;
    [SceneData] internal Card face = null!;

    /// <summary>Lies on the pilot's face when the rocket flies on without them.</summary>
    [SceneData] internal Image rocket = null!;

    /// <param name="height">The altitude in metres.</param>
    /// <param name="step">The metres between two marks.</param>
    public void Render(float height, float bestHeight, float step = 100f)
    {
        int first = (int)MathF.Floor(height / step) - MARKS / 2;
        for (int i = 0; i < MARKS; i++)
        {
            float metres = (first + i) * step;
            (Rect mark, Label label) = marks[i];
            mark.AnchoredPosition = new Vector2(0f, (metres - height) / step * GAP);
            label.Text = metres < 0f ? "" : metres.ToString("N0", CultureInfo.InvariantCulture);
        }

        // The best altitude waits at the upper end as the goal, until it comes within view.
        best.AnchoredPosition = best.AnchoredPosition with { Y = MathF.Min(TOP, (bestHeight - height) / step * GAP) };
        best.SceneObject.SetActive(best.AnchoredPosition.Y > -TOP);
    }
}
