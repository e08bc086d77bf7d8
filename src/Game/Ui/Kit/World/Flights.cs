namespace Kestrane.Ombrix;

/// <summary>Flights through the air, for things that are thrown and figures that hop.</summary>
internal static class Flights
{
    /// <summary>Flies in an arc. Completes with the landing; a short bounce follows.</summary>
    /// <param name="height">The height of the arc above the straight line.</param>
    /// <param name="turns">The number of somersaults.</param>
    public static Task FlyTo(this Component thing, Vector3 target, float height, float seconds, float turns = 0f) =>
        thing.WithOne<Flier>().Fly(() => target, height, seconds, turns);

    /// <summary>Follows the target if it moves.</summary>
    public static Task FlyTo(this Component thing, Component target, float height, float seconds, float turns = 0f)
    {
        Vector3 last = target.Transform.Position;
        return thing.WithOne<Flier>().Fly(() => target.Exists() ? last = target.Transform.Position : last, height, seconds, turns);
    }
}
