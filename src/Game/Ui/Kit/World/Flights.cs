namespace Kestrane.Ombrix;

/// <summary>Ways through the air: pumpkins, planks, and figures that hop from tile to tile.</summary>
internal static class Flights
{
    /// <summary>In an arc. Ends with the landing, which it feels for a moment after that.</summary>
    /// <param name="height">Of the arc, over the straight way.</param>
    /// <param name="turns">Head over heels on the way.</param>
    public static Task FlyTo(this Component thing, Vector3 target, float height, float seconds, float turns = 0f) =>
        thing.WithOne<Flier>().Fly(() => target, height, seconds, turns);

    /// <summary>Also when the target moves meanwhile.</summary>
    public static Task FlyTo(this Component thing, Component target, float height, float seconds, float turns = 0f)
    {
        Vector3 last = target.Transform.Position;
        return thing.WithOne<Flier>().Fly(() => target.Exists() ? last = target.Transform.Position : last, height, seconds, turns);
    }
}
