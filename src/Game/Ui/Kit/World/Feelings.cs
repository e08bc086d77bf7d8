namespace Kestrane.Ombrix;

internal static class Feelings
{
    public static CameraFeel Feel(this Camera camera)
    {
        CameraFeel feel = camera.WithOne<CameraFeel>();
        feel.camera = camera;
        return feel;
    }

    /// <summary>The whole game stops for a moment, so that a great one sinks in.</summary>
    public static async Task HoldStill(this Clock clock, float seconds = 0.08f)
    {
        float pace = clock.Scale;
        clock.Scale = 0f;
        await clock.Delay(seconds);

        // Somebody else may have set the pace meanwhile.
        if (clock.Scale == 0f)
            clock.Scale = pace;
    }
}
