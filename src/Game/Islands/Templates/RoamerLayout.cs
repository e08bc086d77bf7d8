namespace Kestrane.Ombrix;

/// <summary>Something small that flies round the island, or swims to and fro behind it.</summary>
internal sealed class RoamerLayout(string picture, int number) : WorldLayout<Animator>
{
    private const float SIZE = 54f;

    /// <summary>On the far shore, where no panel and no edge of the screen cuts it: from the right to the left, in degrees.</summary>
    private const float SHORE_START = 35f, SHORE_END = 145f;
    private const float SWAY = 0.06f;

    private static readonly string[] flying = [
        "seagull", "butterfly", "bee", "bird", "parrot", "dove", "eagle", "owl", "balloon", "ufo", "comet"];

    protected override void Build(Transform root, Animator animator)
    {
        bool flies = flying.Contains(picture);
        float start = number * 0.37f, seconds = flies ? 17f : 46f,
            height = flies ? 2.6f + number * 0.5f : Land.SEA_LEVEL + 0.28f;
        float wide = flies ? 2.8f : 4f, deep = flies ? 3f : 5f;

        Image? flat = null;
        Transform thing = Roamers.Find(picture) is { } form ? root.Mesh(form).Transform : AddPicture(root, out flat);
        animator.State("Round", seconds).Loop().Track(t =>
        {
            float way = (t + start) % 1f, there = 1f - MathF.Abs(2f * way - 1f);
            float angle = flies ? way * MathF.Tau : float.DegreesToRadians(float.Lerp(SHORE_START, SHORE_END, Curve.Smooth.At(there)));
            (float sin, float cos) = MathF.SinCos(angle);
            thing.LocalPosition = new Vector3(cos * wide, height + MathF.Sin(t * seconds * 2f) * SWAY, sin * deep);

            Vector2 heading = new Vector2(-sin * wide, cos * deep) * (flies || way < 0.5f ? 1f : -1f);
            if (flat is null)
                thing.LocalAngles = new Vector3(0f, float.RadiansToDegrees(MathF.Atan2(heading.X, heading.Y)), 0f);
            else
                flat.Transform.LocalScale = new Vector3(heading.X < 0f ? 1f : -1f, 1f, 1f);
        }, Curve.Linear);
    }

    /// <summary>Those of the set look to the left.</summary>
    private Rect AddPicture(Transform root, out Image image)
    {
        Rect canvas = root.Canvas(SIZE, SIZE, facesCamera: true);
        image = canvas.Image(picture).Fill();
        image.IgnoresPresses = true;
        return canvas;
    }
}
