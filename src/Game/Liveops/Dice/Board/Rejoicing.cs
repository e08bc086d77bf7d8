namespace Kestrane.Ombrix;

internal static class Rejoicing
{
    private const float SECONDS = 1.5f;

    /// <summary>Lets the animal cheer for a moment, and then look around again.</summary>
    public static void Rejoice(this Character animal)
    {
        async Task Jump()
        {
            animal.OnHitPerfect.Raise();
            await animal.Clock.GameDelay(SECONDS, animal.UntilDestroyed);
            animal.SceneObject.Get<Figure>()?.StandStill();
        }

        Jump().Forget("Letting an animal cheer");
    }
}
