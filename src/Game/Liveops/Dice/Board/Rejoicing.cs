namespace Kestrane.Ombrix;

internal static class Rejoicing
{
    private const float SECONDS = 1.5f;

    /// <summary>For a moment; then it looks about again.</summary>
    public static void Rejoice(this Character animal)
    {
        async Task Jump()
        {
            animal.OnHitPerfect.Raise();
            await animal.Clock.GameDelay(SECONDS, animal.UntilDestroyed);
            animal.SceneObject.Get<Figure>()?.StandStill();
        }

        Jump().Forget("Rejoicing");
    }
}
