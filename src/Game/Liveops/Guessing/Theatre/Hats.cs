namespace Kestrane.Ombrix;

/// <summary>A row of hats. They are shown, shuffled, and one of them is chosen.</summary>
internal sealed class Hats : Component
{
    /// <summary>The number of hats before the first round.</summary>
    public const int FEW = 3;
    private const float PITCH = 1.78f, NARROW = 1.56f;

    /// <summary>The width of the table. More than a few hats move closer together to fit.</summary>
    private const float TABLE = 5.55f, BRIM = 1.5f, MOVE_SECONDS = 0.4f;
    private const float LIFT = 1.7f, LOW_LIFT = 1.35f;
    private const float LIFT_SECONDS = 0.4f, DROP_SECONDS = 0.22f, TEASE_SECONDS = 0.6f;

    /// <summary>Seconds in which the hats meet or part, in the first turn and in the last.</summary>
    private const float SLOW = 0.22f, FAST = 0.14f;

    /// <summary>How much the hats lean on their way.</summary>
    private const float LEAN = 15f;

    private static readonly Curve tease = new((0f, 0f), (0.3f, 0.3f), (0.55f, 0.3f), (0.7f, 0f), (0.8f, 0.06f), (0.9f, 0f));

    /// <summary>The area that takes presses on a hat, a little larger than the hat.</summary>
    private static readonly Vector3 target = new(1.6f, 1.5f, 1.5f);

    private readonly List<MeshView> hats = [];

    /// <summary>The running animation of each hat.</summary>
    private readonly List<Tween?> moves = [];

    /// <summary>The position of each hat on the table, measured from the middle.</summary>
    private float[] places = FindPlaces(FEW);

    private SoundSource brush = null!;

    public int Count => places.Length;

    /// <summary>Less than 1 when there are many hats.</summary>
    public float Scale => FindScale(Count);

    public Mesh Form
    {
        get;
        set
        {
            field = value;
            hats.ForEach(hat => hat.Mesh = value);
        }
    } = new TheatreLook(Color.White).Hat;

    public override void Created()
    {
        base.Created();
        brush = this.Sound("rustle");
        AddHats();
    }

    /// <summary>Puts a number of hats on the table, which move to make room. Ends when all are in place.</summary>
    public async Task Lay(int count)
    {
        if (count == Count)
            return;

        int before = Count;
        places = FindPlaces(count);
        AddHats();
        brush.Play();
        hats.ShowFirst(count);
        for (int i = before; i < count; i++)
        {
            hats[i].Transform.LocalPosition = new Vector3(places[i], 0f, 0f);
            hats[i].SetScale(0f);
            _ = hats[i].Transform.ScaleTo(1f, MOVE_SECONDS, Curve.OutBack);
        }

        Task dropping = DropAll();
        await Transform.ScaleTo(Scale, MOVE_SECONDS);
        await dropping;
    }

    public Vector3 PlaceOf(int index) => Transform.ToWorld(new Vector3(places[index], 0f, 0f));

    /// <summary>Returns the indexes of the hats from left to right, after shuffling.</summary>
    public IEnumerable<int> FromLeft() => Enumerable.Range(0, Count).OrderBy(i => places[i]);

    public Button AddButton(int index)
    {
        Collider press = hats[index].Add<Collider>("Target").Standing(0f, target.Y / 2f, 0f);
        press.Size = target;
        return press.With<Button>();
    }

    /// <summary>Lifts a hat to the back, so that it hides neither its guest nor the animals behind it.</summary>
    public Tween Lift(int index)
    {
        bool isInMiddle = MathF.Abs(places[index]) < PITCH / 2f;
        return Lift(index, new Vector3(places[index] + (isInMiddle ? PITCH * 0.6f : 0f), LIFT, 0.8f), tilt: 24f);
    }

    /// <summary>Lifts all hats a little, but not so far that they hide the animals behind them.</summary>
    public void LiftAll()
    {
        for (int i = 0; i < Count; i++)
            Lift(i, new Vector3(places[i], LOW_LIFT, 0.3f), tilt: 6f);
    }

    /// <summary>Puts all hats down. Ends when they are in place.</summary>
    public async Task DropAll()
    {
        Tween[] drops = [.. Enumerable.Range(0, Count).Select(Drop)];
        foreach (Tween drop in drops)
            await drop;
    }

    /// <summary>Lifts a hat a little and puts it down again, to build up tension.</summary>
    public Tween Tease(int index)
    {
        Transform hat = hats[index].Transform;
        return Move(index, TEASE_SECONDS, time =>
        {
            float height = tease.At(time);
            hat.LocalPosition = new Vector3(places[index], height, 0f);
            hat.LocalAngles = new Vector3(-40f * height, 0f, 12f * height);
        }, Curve.Linear);
    }

    /// <summary>
    /// Slides all hats into each other and apart again, faster and faster. Nobody can tell afterwards which one was where, as it makes no difference
    /// to what they hide.
    /// </summary>
    public async Task Shuffle(int turns)
    {
        for (int i = 0; i < turns && Count > 1 && this.Exists(); i++)
        {
            float seconds = float.Lerp(SLOW, FAST, i / MathF.Max(turns - 1f, 1f));
            brush.Play();
            await Slide(places, new float[Count], seconds);
            places = [.. places.OrderBy(_ => Luck.Next(1000))];
            await Slide(new float[Count], places, seconds);
        }
    }

    private static float[] FindPlaces(int count) =>
        [.. Enumerable.Range(0, count).Select(i => (i - (count - 1) / 2f) * (count <= FEW ? PITCH : NARROW))];

    private static float FindScale(int count) => count <= FEW ? 1f : TABLE / ((count - 1) * NARROW + BRIM);

    private void AddHats()
    {
        while (hats.Count < Count)
        {
            MeshView hat = this.Mesh(Form).Standing(places[hats.Count], 0f, 0f);
            hat.Material.SetNumber(Material.SHINE, 0.45f);
            hats.Add(hat);
            moves.Add(null);
        }
    }

    /// <summary>Animates a hat, and stops its previous animation.</summary>
    private Tween Move(int index, float seconds, Action<float> pose, Curve? curve = null)
    {
        moves[index]?.Stop();
        return moves[index] = hats[index].Animate(seconds, pose, curve);
    }

    private Tween Lift(int index, Vector3 place, float tilt)
    {
        Transform hat = hats[index].Transform;
        Vector3 start = hat.LocalPosition, angles = hat.LocalAngles;
        return Move(index, LIFT_SECONDS, t =>
        {
            hat.LocalPosition = Vector3.Lerp(start, place, t);
            hat.LocalAngles = Vector3.Lerp(angles, new Vector3(-tilt, 0f, tilt * 0.4f), t);
        }, Curve.OutBack);
    }

    private Tween Drop(int index)
    {
        Transform hat = hats[index].Transform;
        Vector3 start = hat.LocalPosition, angles = hat.LocalAngles, place = new(places[index], 0f, 0f);
        return Move(index, DROP_SECONDS, t =>
        {
            hat.LocalPosition = Vector3.Lerp(start, place, t);
            hat.LocalAngles = angles * (1f - t);
        }, Curve.InQuad);
    }

    private async Task Slide(float[] from, float[] to, float seconds)
    {
        Tween[] slides = [.. Enumerable.Range(0, Count).Select(i => Slide(i, from[i], to[i], seconds))];
        foreach (Tween slide in slides)
            await slide;
    }

    private Tween Slide(int index, float from, float to, float seconds)
    {
        Transform hat = hats[index].Transform;
        return Move(index, seconds, t =>
        {
            hat.LocalPosition = new Vector3(float.Lerp(from, to, t), 0f, 0f);
            hat.LocalAngles = new Vector3(0f, 0f, LEAN * MathF.Sin(t * MathF.PI) * MathF.Sign(to - from));
        });
    }
}
