namespace Kestrane.Ombrix;

/// <summary>
/// Many pictures that fly as one: they burst out where they are, then follow each other on the way that the flight takes.
/// </summary>
internal sealed class Shower : Poolable, IPoolableImageChanger, IShowsPictures
{
    /// <summary>From one picture to the next.</summary>
    public const float GAP_SECONDS = 0.04f;
    private const float BURST_SECONDS = 0.22f;
    private const float NEAREST = 40f, FARTHEST = 150f;

    /// <summary>The angle between one picture's direction and the next, in radians. No two directions are the same.</summary>
    private const float ANGLE = 2.4f;

    [SceneData] internal List<Image> pictures = [];

    /// <summary>The duration of a single picture's flight.</summary>
    [SceneData] internal float flightSeconds;

    private readonly List<Vector3> way = [];
    private readonly List<float> times = [];
    private float age;

    public Task ChangeImage(IReadOnlyList<Dictionary<string, object?>> images) => this.ShowPictures(images);

    public override void Enabled()
    {
        base.Enabled();
        age = 0f;
        way.Clear();
        times.Clear();
        Place();
    }

    public override void LateUpdate(float deltaTime)
    {
        age += Clock.RealDelta;
        Place();
    }

    private void Place()
    {
        way.Add(Transform.Position);
        times.Add(age);
        float burst = Curve.OutBack.At(age / BURST_SECONDS);
        for (int i = 0; i < pictures.Count; i++)
            Place(pictures[i], i, burst);
    }

    private void Place(Image picture, int number, float burst)
    {
        float sinceStart = age - number * GAP_SECONDS;
        float progress = Math.Clamp(sinceStart / flightSeconds, 0f, 1f);

        (float y, float x) = MathF.SinCos(number * ANGLE);
        float distance = float.Lerp(NEAREST, FARTHEST, (float)number / pictures.Count) * burst * (1f - Curve.Smooth.At(progress));
        picture.Transform.Position = FindPlace(sinceStart) + new Vector3(x, y, 0f) * distance;
        picture.Transform.LocalAngles = new Vector3(0f, 0f, 40f * MathF.Sin(number + age * 6f));
        picture.Color = progress < 1f ? Color.White : Color.Transparent;
    }

    /// <summary>The flight's place at that time after its start.</summary>
    private Vector3 FindPlace(float time)
    {
        int next = times.FindIndex(each => each >= time);
        if (next <= 0)
            return next == 0 ? way[0] : way[^1];

        return Vector3.Lerp(way[next - 1], way[next], (time - times[next - 1]) / (times[next] - times[next - 1]));
    }
}
