namespace Kestrane.Ombrix;

/// <summary>One die in a throw: it flies, bounces twice, lands on an edge and tips over.</summary>
internal sealed class Die(MeshView view, Vector3 place, float yaw)
{
    /// <summary>The moments at which the die touches the ground, as shares of the whole time. After the last one it tips over.</summary>
    private const float FIRST = 0.4f, SECOND = 0.62f, THIRD = 0.75f;

    /// <summary>Heights in metres: of the throw, and between the bounces.</summary>
    private const float START_HEIGHT = 3.4f, ARC = 1.4f, FIRST_BOUNCE = 1f, SECOND_BOUNCE = 0.3f;

    /// <summary>The angle at which the die lands for the last time. A larger one would make it fall back.</summary>
    private const float LEAN = -40f;

    /// <summary>The remaining distance in metres, and the remaining roll in degrees.</summary>
    private static readonly Curve way = new((0f, 9.5f), (FIRST, 2.6f), (SECOND, 1.1f), (THIRD, 0f)),
        roll = new((0f, -760f), (FIRST, -330f), (SECOND, -140f), (THIRD, LEAN), (0.9f, 0f), (0.945f, 5f), (1f, 0f)),
        spin = new((0f, 150f), (FIRST, 60f), (THIRD, 0f));

    private Quaternion face = Quaternion.Identity;
    private Vector3 end;
    private float direction, last;

    public MeshView View => view;

    /// <summary>Prepares a throw that ends with this number. Small random differences make each one unique.</summary>
    public void Aim(int number)
    {
        Random random = view.Host.Luck.For(nameof(Die));
        direction = yaw + 10f * random.NextSingle() - 5f;
        end = place + new Vector3(0.2f * random.NextSingle() - 0.1f, 0f, 0.3f * random.NextSingle() - 0.15f);
        face = Turn(Vector3.UnitY, direction + 90f * random.Next(4)) * DieForm.Upwards(number);
        last = 0f;
        view.Show();
    }

    /// <summary>True when the die touches the ground.</summary>
    public bool Pose(float time)
    {
        (float sin, float cos) = MathF.SinCos(float.DegreesToRadians(direction));
        Vector3 ahead = new(sin, 0f, cos), side = new(cos, 0f, -sin);
        float degrees = roll.At(time);
        Transform body = view.Transform;
        body.LocalRotation = Turn(side, degrees) * Turn(Vector3.UnitY, spin.At(time)) * face;

        // The die tips over an edge that stays in place.
        float lean = float.DegreesToRadians(Math.Clamp(degrees, LEAN, -LEAN)), half = DieForm.SIZE / 2f;
        float shift = MathF.Sign(lean) * half * (1f - MathF.Cos(lean) + MathF.Sin(MathF.Abs(lean)));
        body.LocalPosition = end + ahead * (shift - way.At(time)) + new Vector3(0f, HeightAt(time) + DieForm.Reach(body.LocalRotation), 0f);

        bool touches = HasPassed(FIRST) || HasPassed(SECOND) || HasPassed(THIRD);
        last = time;
        return touches;

        bool HasPassed(float moment) => last < moment && time >= moment;
    }

    public void Jump(float height) => view.Transform.LocalPosition = end + new Vector3(0f, DieForm.SIZE / 2f + height, 0f);

    private static float HeightAt(float time) => time switch
    {
        < FIRST => START_HEIGHT * (1f - time / FIRST) + Arc(ARC, time / FIRST),
        < SECOND => Arc(FIRST_BOUNCE, (time - FIRST) / (SECOND - FIRST)),
        < THIRD => Arc(SECOND_BOUNCE, (time - SECOND) / (THIRD - SECOND)),
        _ => 0f,
    };

    private static float Arc(float height, float share) => 4f * height * share * (1f - share);

    private static Quaternion Turn(Vector3 axis, float degrees) => Quaternion.CreateFromAxisAngle(axis, float.DegreesToRadians(degrees));
}
