namespace Kestrane.Ombrix;

internal static class Feelings
{
    public static CameraFeel Feel(this Camera camera)
    {
        CameraFeel feel = camera.WithOne<CameraFeel>();
        feel.camera = camera;
        return feel;
    }

    /// <summary>Pauses the whole game for a moment, to emphasise something great.</summary>
    public static async Task HoldStill(this Clock clock, float seconds = 0.08f)
    {
        float pace = clock.Scale;
        clock.Scale = 0f;
        await clock.Delay(seconds);

        // The speed may have been changed during the pause.
        if (clock.Scale == 0f)
            clock.Scale = pace;
    }
}
