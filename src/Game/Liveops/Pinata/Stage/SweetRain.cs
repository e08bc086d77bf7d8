namespace Kestrane.Ombrix;

/// <summary>Sweets, or other things, shoot out of a place, rain down, and pile up on the lower edge of the screen.</summary>
public sealed class SweetRain : Component
{
    private const int COUNT = 60;
    private const float FIRST_SECONDS = 0.75f, MORE_SECONDS = 0.55f, POUR_SECONDS = 0.7f, HOP_SECONDS = 0.16f;
    private const float MIN_SIZE = 138f, MORE_SIZE = 52f;
    private const float ARC = 900f;

    /// <summary>The share of its height that a sweet adds to the pile, because sweets sink into each other.</summary>
    private const float NESTLING = 0.52f;
    private const int COLUMN = 30;
    private const float SINK_SECONDS = 0.5f, DEPTH = 700f;

    [SceneData] internal IReadOnlyList<string> pictures = [];

    private readonly List<Image> sweets = [];
    private float[] pile = [];

    /// <param name="from">The start of the flight, on this canvas.</param>
    public void Pour(Vector3 from)
    {
        Vector3 start = Transform.ToLocal(from);
        Vector2 size = Rect.Size;
        pile = new float[(int)(size.X / COLUMN) + 1];
        for (int i = 0; i < COUNT; i++)
            Throw(start, size, i);
    }

    /// <summary>Lets the pile sink out of view.</summary>
    public void Clear()
    {
        foreach (Image sweet in sweets)
        {
            Vector3 place = sweet.Transform.LocalPosition;
            sweet.Animate(SINK_SECONDS, t =>
            {
                sweet.Transform.LocalPosition = place - new Vector3(0f, DEPTH * t, 0f);
                if (t >= 1f)
                    sweet.SceneObject.Destroy();
            }, Curve.InQuad);
        }

        sweets.Clear();
    }

    private void Throw(Vector3 start, Vector2 screen, int index)
    {
        Random random = Luck;
        Image sweet = this.Image(pictures[index % pictures.Count]);
        sweets.Add(sweet);
        float size = MIN_SIZE + MORE_SIZE * random.NextSingle();
        sweet.Sized(size, size).IgnoresPresses = true;

        // New sweets lie behind the others.
        sweet.Rect.SiblingIndex = 0;
        Vector3 end = new(FindPlace(size) - new Vector2(0f, screen.Y / 2f), 0f);
        float turn = 70f * random.NextSingle() - 35f, spin = 360f * (random.Next(5) - 2);
        float arc = ARC * (0.6f + 0.7f * random.NextSingle());
        float delay = POUR_SECONDS * index / COUNT, flight = FIRST_SECONDS + MORE_SECONDS * random.NextSingle();
        float all = delay + flight + HOP_SECONDS;
        sweet.Animate(all, t =>
        {
            float time = Math.Clamp((t * all - delay) / flight, 0f, 1f);
            float squash = 0.16f * MathF.Sin(Math.Max(0f, (t * all - delay - flight) / HOP_SECONDS) * MathF.PI);
            float height = 4f * arc * time * (1f - time) - squash * size / 2f;
            sweet.Transform.LocalPosition = Vector3.Lerp(start, end, time) + new Vector3(0f, height, 0f);
            sweet.Transform.LocalAngles = new Vector3(0f, 0f, turn + spin * (1f - time));
            sweet.Transform.LocalScale = Math.Min(1f, 0.2f + 5f * time) * new Vector3(1f + squash, 1f - squash, 1f);
        }, Curve.Linear);
    }

    /// <summary>Returns a place on the pile, measured from the middle of the lower edge: the lowest of a few random ones.</summary>
    private Vector2 FindPlace(float size)
    {
        Random random = Luck;
        int half = (int)(size / COLUMN / 2f);
        (int middle, float lowest) = (0, float.MaxValue);
        for (int i = 0; i < 5; i++)
        {
            int column = random.Next(pile.Length);
            float height = pile[Math.Max(0, column - half)..Math.Min(pile.Length, column + half + 1)].Average();
            if (height < lowest)
                (middle, lowest) = (column, height);
        }

        for (int column = Math.Max(0, middle - half); column < Math.Min(pile.Length, middle + half + 1); column++)
            pile[column] = lowest + size * NESTLING * (1f - 0.4f * Math.Abs(column - middle) / half);
        return new Vector2((middle - (pile.Length - 1) / 2f) * COLUMN, lowest + size * 0.3f);
    }
}
