/*
 * Stands a text over a pillar on a canvas that faces the camera, in one outlined style for all.
 */
namespace Kestrane.Bench;

/// <summary>A number that stands over a pillar.</summary>
internal static class Scores
{
    private static readonly TextStyle style = new("LilitaOne", 56f, Color.White) { Outline = new Color(18, 52, 92), OutlineWidth = 5f };

    public static void AddScore(this Component pillar, string text) =>
        pillar.Canvas(200f, 80f, facesCamera: true).Standing(0.62f, 0.55f, -0.62f).Text(text, style);
}
