namespace Kestrane.Ombrix;

/// <summary>A small picture that goes round the island: on the water, or over it.</summary>
internal sealed class RoamerLayout(string picture, int number) : WorldLayout<Animator>
{
    private const float LARGE = 90f, SMALL = 56f;
    private const float SWAY = 0.06f;

    private static readonly string[] flying = [
        "seagull", "butterfly", "bee", "bird", "parrot", "dove", "eagle", "owl", "balloon", "ufo", "comet"];

    protected override void Build(Transform root, Animator animator)
    {
        bool flies = flying.Contains(picture);
        float start = number * 0.37f, seconds = flies ? 17f : 46f,
            height = flies ? 2.6f + number * 0.5f : Land.SEA_LEVEL + 0.28f;
        float wide = flies ? 2.8f : 4f, deep = flies ? 3f : 5f;

        float size = flies ? SMALL : LARGE;
        Rect canvas = root.Canvas(size, size, facesCamera: true);
        Image image = canvas.Image(picture).Fill();
        image.IgnoresPresses = true;
        animator.State("Round", seconds).Loop().Track(t =>
        {
            (float sin, float cos) = MathF.SinCos((t + start) * MathF.Tau);
            canvas.LocalPosition = new Vector3(cos * wide, height + MathF.Sin(t * seconds * 2f) * SWAY, sin * deep);

            // The pictures of the set look to the left.
            image.Transform.LocalScale = new Vector3(sin > 0f ? 1f : -1f, 1f, 1f);
        }, Curve.Linear);
    }
}
