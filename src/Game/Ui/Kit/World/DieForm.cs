namespace Kestrane.Ombrix;

/// <summary>The mesh of a die. Opposite sides add up to seven.</summary>
internal static class DieForm
{
    public const float SIZE = 1.16f;
    public const int SIDES = 6;

    /// <summary>The flat part of a side, and the height of the pips.</summary>
    public const float FLAT = SIZE - 2f * BEVEL, PIP_HEIGHT = 0.025f;
    private const float BEVEL = 0.2f;
    private const float PIP = 0.105f, ONLY_PIP = 0.18f;
    private const float AWAY = 0.26f;

    /// <summary>The rotations from the upper side to that of each number.</summary>
    private static readonly Vector3[] sides = [new(0f), new(90f, 0f, 0f), new(0f, 0f, 90f), new(0f, 0f, -90f), new(-90f, 0f, 0f), new(180f, 0f, 0f)];

    private static readonly (float X, float Z)[][] patterns =
    [
        [(0f, 0f)],
        [(1f, 1f), (-1f, -1f)],
        [(0f, 0f), (1f, 1f), (-1f, -1f)],
        [(1f, 1f), (-1f, -1f), (1f, -1f), (-1f, 1f)],
        [(0f, 0f), (1f, 1f), (-1f, -1f), (1f, -1f), (-1f, 1f)],
        [(1f, 1f), (-1f, -1f), (1f, -1f), (-1f, 1f), (1f, 0f), (-1f, 0f)],
    ];

    public static IReadOnlyList<(Vector3 Place, int Number)> Pips { get; } = [.. FindPips()];
    public static Mesh Mesh { get; } = Make();

    /// <summary>The rotation that brings a number to the top.</summary>
    public static Quaternion Upwards(int number)
    {
        Vector3 angles = sides[number - 1] * (MathF.PI / 180f);
        return Quaternion.Conjugate(Quaternion.CreateFromYawPitchRoll(angles.Y, angles.X, angles.Z));
    }

    /// <summary>The distance from the die's middle down to its lowest point, in metres.</summary>
    public static float Reach(Quaternion rotation)
    {
        Vector3 up = Vector3.Abs(Vector3.Transform(Vector3.UnitY, Quaternion.Conjugate(rotation)));
        return BEVEL + (SIZE / 2f - BEVEL) * (up.X + up.Y + up.Z);
    }

    private static Mesh Make()
    {
        Mesh die = new Mesh().Box(new Vector3(SIZE), BEVEL, Paint.White);
        foreach ((Vector3 place, int number) in Pips)
            die.Add(Forms.Ball(number == 1 ? ONLY_PIP : PIP, 0.05f, Paint.Cherry, segments: 14), place, sides[number - 1]);
        return die;
    }

    /// <summary>The positions of the pips on each side.</summary>
    private static IEnumerable<(Vector3 Place, int Number)> FindPips()
    {
        for (int number = 1; number <= sides.Length; number++)
        {
            Quaternion turn = Quaternion.Conjugate(Upwards(number));
            foreach ((float x, float z) in patterns[number - 1])
                yield return (Vector3.Transform(new Vector3(x * AWAY, SIZE / 2f - 0.03f, z * AWAY), turn), number);
        }
    }
}
