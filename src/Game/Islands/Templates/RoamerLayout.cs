namespace Kestrane.Ombrix;

/// <summary>An animal or vehicle that flies round the island, or swims to and fro behind it.</summary>
internal sealed class RoamerLayout(string name, int number) : WorldLayout<Animator>
{
    /// <summary>The part of the far shore along which swimmers move, in degrees from right to left. No panel or screen edge hides it.</summary>
    private const float SHORE_START = 20f, SHORE_END = 160f;

    /// <summary>Swimmers return on a slightly wider path, so that they turn in a curve and not on the spot.</summary>
    private const float BEND = 0.05f;
    private const float SWAY = 0.06f, ROLL = 5f, ROLLS_PER_SECOND = 0.25f;

    private const float LEAP_SECONDS = 3.2f, LEAP_HEIGHT = 0.55f, DEPTH = 0.4f, LEAP_PITCH = 50f;

    /// <summary>The seconds of one round. The other movements repeat a whole number of times in it, so that the loop has no jump.</summary>
    private const float SECONDS_IN_AIR = 16f, SECONDS_ON_WATER = 48f;
    private const float DEGREES_PER_SECOND = 22.5f;

    protected override void Build(Transform root, Animator animator)
    {
        Roamer roamer = Roamers.Get(name);
        MeshView view = root.Mesh(roamer.Form);
        view.Material.SetNumber(Material.GLOW, roamer.Glow);
        view.SetScale(roamer.Size);
        Transform thing = view.Transform;

        bool flies = roamer.Gait is Gait.Flies or Gait.Hovers;
        float start = number * 0.37f, seconds = flies ? SECONDS_IN_AIR : SECONDS_ON_WATER;
        animator.State("Round", seconds).Loop().Track(t =>
        {
            float way = (t + start) % 1f, time = t * seconds + number;
            Vector2 at = flies ? FindInAir(way) : FindOnWater(way), ahead = (flies ? FindInAir(way + 0.002f) : FindOnWater(way + 0.002f)) - at;
            float heading = float.RadiansToDegrees(MathF.Atan2(ahead.X, ahead.Y)), wave = MathF.Sin(time * ROLLS_PER_SECOND * MathF.Tau);
            (float height, Vector3 angles) = roamer.Gait switch
            {
                Gait.Flies => (wave * SWAY, new Vector3(0f, heading, 0f)),
                Gait.Hovers => (wave * SWAY, new Vector3(ROLL * wave, time * DEGREES_PER_SECOND, 0f)),
                Gait.Leaps => Leap(time, heading),
                Gait.Drifts => (wave * SWAY / 2f, new Vector3(ROLL * wave, 180f + 30f * wave, 0f)),
                _ => (wave * SWAY / 2f, new Vector3(0f, heading, ROLL * wave)),
            };
            thing.LocalPosition = new Vector3(at.X, height + (flies ? 2.6f + number * 0.5f : Land.SEA_LEVEL), at.Y);
            thing.LocalAngles = angles;
        }, Curve.Linear);
    }

    private static Vector2 FindInAir(float way)
    {
        (float sin, float cos) = MathF.SinCos(way * MathF.Tau);
        return new(cos * 2.8f, sin * 3f);
    }

    private static Vector2 FindOnWater(float way)
    {
        (float bend, float along) = MathF.SinCos(way * MathF.Tau);
        (float sin, float cos) = MathF.SinCos(float.DegreesToRadians(float.Lerp(SHORE_START, SHORE_END, (1f - along) / 2f)));
        return new Vector2(cos * 4.3f, sin * 5.4f) * (1f - BEND * bend);
    }

    /// <summary>Returns the pose during a jump. Half of the time is in the air, half just below the surface.</summary>
    private static (float Height, Vector3 Angles) Leap(float time, float heading)
    {
        (float sin, float cos) = MathF.SinCos(time / LEAP_SECONDS * MathF.Tau);
        return (sin * (sin > 0f ? LEAP_HEIGHT : DEPTH), new Vector3(-LEAP_PITCH * cos, heading, 0f));
    }
}
