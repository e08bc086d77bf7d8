namespace Kestrane.Ombrix;

/// <summary>Hats in a row. They are shown, mixed, and one of them is chosen.</summary>
internal sealed class Hats : Component
{
    /// <summary>There are a few, and in harder rounds one more.</summary>
    public const int FEW = 3, MORE = 4;
    private const float PITCH = 1.78f, NARROW = 1.56f;

    /// <summary>So that all of them find room on the table.</summary>
    private const float SMALLER = 0.9f, MOVE_SECONDS = 0.4f;
    private const float LIFT = 1.7f, LOW_LIFT = 1.35f;
    private const float LIFT_SECONDS = 0.4f, DROP_SECONDS = 0.22f, TEASE_SECONDS = 0.6f;

    /// <summary>Of the first swap and of the last.</summary>
    private const float SLOW = 0.18f, FAST = 0.11f;

    /// <summary>How far they pass each other, and how much they lean on the way.</summary>
    private const float DETOUR = 0.5f, LEAN = 15f;

    private static readonly Curve tease = new((0f, 0f), (0.3f, 0.3f), (0.55f, 0.3f), (0.7f, 0f), (0.8f, 0.06f), (0.9f, 0f));

    /// <summary>What takes presses on a hat: a little larger than it.</summary>
    private static readonly Vector3 target = new(1.6f, 1.5f, 1.5f);

    [SceneData] internal List<MeshView> hats = [];

    /// <summary>From the middle, where each one stands that is on the table.</summary>
    private float[] places = FindPlaces(FEW);

    private SoundSource brush = null!;

    /// <summary>On the table.</summary>
    public int Count => places.Length;

    public override void Created()
    {
        base.Created();
        brush = this.Sound("rustle");
        for (int i = 0; i < MORE; i++)
        {
            MeshView hat = this.Mesh(TheatreForms.Hat).Standing(i < Count ? places[i] : 0f, 0f, 0f);
            hat.Material.SetNumber(Material.SHINE, 0.45f);
            hat.SceneObject.SetActive(i < Count);
            hats.Add(hat);
        }
    }

    /// <summary>The others make room for one that comes. Ends when all stand where they belong.</summary>
    public async Task Lay(int count)
    {
        if (count == Count)
            return;

        places = FindPlaces(count);
        brush.Play();
        for (int i = 0; i < hats.Count; i++)
            hats[i].SceneObject.SetActive(i < count);
        hats[^1].Transform.LocalPosition = new Vector3(places[^1], 0f, 0f);
        hats[^1].SetScale(0f);
        _ = hats[^1].Transform.ScaleTo(1f, MOVE_SECONDS, Curve.OutBack);
        DropAll();
        await Transform.ScaleTo(count == FEW ? 1f : SMALLER, MOVE_SECONDS);
    }

    public Vector3 PlaceOf(int index) => Transform.ToWorld(new Vector3(places[index], 0f, 0f));

    public Button AddButton(int index)
    {
        Collider press = hats[index].Add<Collider>("Target").Standing(0f, target.Y / 2f, 0f);
        press.Size = target;
        return press.With<Button>();
    }

    /// <summary>What was under one comes into the light. The hat gives way to the back, and hides nobody's face.</summary>
    public Tween Lift(int index)
    {
        Transform hat = hats[index].Transform;
        bool isInMiddle = MathF.Abs(places[index]) < PITCH / 2f;
        return Lift(hat, new Vector3(places[index] + (isInMiddle ? PITCH * 0.6f : 0f), LIFT, 0.8f), tilt: 24f);
    }

    /// <summary>Only so far that nobody behind is hidden.</summary>
    public void LiftAll()
    {
        for (int i = 0; i < Count; i++)
            Lift(hats[i].Transform, new Vector3(places[i], LOW_LIFT, 0.3f), tilt: 6f);
    }

    /// <summary>Back to their places.</summary>
    public void DropAll()
    {
        for (int i = 0; i < Count; i++)
            Drop(hats[i].Transform, new Vector3(places[i], 0f, 0f));
    }

    private static float[] FindPlaces(int count) =>
        [.. Enumerable.Range(0, count).Select(i => (i - (count - 1) / 2f) * (count == FEW ? PITCH : NARROW))];

    private static Tween Lift(Transform hat, Vector3 place, float tilt)
    {
        Vector3 start = hat.LocalPosition, angles = hat.LocalAngles;
        return hat.Animate(LIFT_SECONDS, t =>
        {
            hat.LocalPosition = Vector3.Lerp(start, place, t);
            hat.LocalAngles = Vector3.Lerp(angles, new Vector3(-tilt, 0f, tilt * 0.4f), t);
        }, Curve.OutBack);
    }

    private static void Drop(Transform hat, Vector3 place)
    {
        Vector3 start = hat.LocalPosition, angles = hat.LocalAngles;
        hat.Animate(DROP_SECONDS, t =>
        {
            hat.LocalPosition = Vector3.Lerp(start, place, t);
            hat.LocalAngles = angles * (1f - t);
        }, Curve.InQuad);
    }

    /// <summary>Up a little, and down again: is it this one?</summary>
    public Tween Tease(int index)
    {
        Transform hat = hats[index].Transform;
        return hat.Animate(TEASE_SECONDS, time =>
        {
            float height = tease.At(time);
            hat.LocalPosition = hat.LocalPosition with { Y = height };
            hat.LocalAngles = new Vector3(-40f * height, 0f, 12f * height);
        }, Curve.Linear);
    }

    /// <summary>Faster and faster.</summary>
    public async Task Shuffle(int swaps)
    {
        for (int i = 0; i < swaps && this.Exists(); i++)
        {
            brush.Play();
            int first = Luck.Next(Count), second = (first + 1 + i % (Count - 1)) % Count;
            (places[first], places[second]) = (places[second], places[first]);
            await Swap(hats[first].Transform, hats[second].Transform, float.Lerp(SLOW, FAST, i / MathF.Max(swaps - 1f, 1f)));
        }
    }

    /// <summary>One passes before the other.</summary>
    private Tween Swap(Transform one, Transform other, float seconds)
    {
        Vector3 start = one.LocalPosition, end = other.LocalPosition;
        return this.Animate(seconds, t =>
        {
            float between = MathF.Sin(t * MathF.PI), lean = LEAN * between * MathF.Sign(end.X - start.X);
            Vector3 aside = new(0f, 0f, DETOUR * between), up = new(0f, 0.3f * between, 0f);
            (one.LocalPosition, other.LocalPosition) = (Vector3.Lerp(start, end, t) + up - aside,
                Vector3.Lerp(end, start, t) + aside);
            (one.LocalAngles, other.LocalAngles) = (new Vector3(0f, 0f, lean), new Vector3(0f, 0f, -lean));
        });
    }
}
