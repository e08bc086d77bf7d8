namespace Kestrane.Ombrix;

/// <summary>The neighbour whose island is raided, on the pillar where the raid was found.</summary>
internal sealed class RaidedNeighbour : Component
{
    private const float SIZE = 0.7f, POP_SECONDS = 0.35f;

    /// <summary>Long enough for the player to notice, and over before they build the next bridge.</summary>
    private const float SECONDS_TO_WAVE = 1.1f;

    /// <summary>The width of the events' stickers at the sides of the board, which would cover the words.</summary>
    private const float STICKERS = 170f;

    [SceneData] internal CharacterManager place = null!;

    private string shown = "";
    private Speech? words;

    /// <param name="model">The animal's asset.</param>
    public async Task Come(string model)
    {
        if (model == shown)
            return;

        shown = model;
        place.SetScale(0f);
        this.Show();
        await place.SetCharacter(model);
        if (this.Exists())
            await place.Transform.ScaleTo(SIZE, POP_SECONDS, Curve.OutBack);
    }

    /// <summary>Shows how the neighbour reacts when the raider is back on the board.</summary>
    /// <param name="isBeaten">Whether the raid had the best possible result.</param>
    public async Task Answer(string model, bool isBeaten)
    {
        await Come(model);
        if (place.GetCurrentCharacter() is not { } animal || !animal.Exists())
            return;

        (isBeaten ? animal.OnAlmostFinishMovingFail : animal.OnHitPerfect).Raise();
        words = animal.Says(isBeaten ? "Oh no!" : "Ha!", sides: STICKERS);
    }

    /// <summary>Lets the neighbour wave and leave when the player steps on the pillar, which has room for only one.</summary>
    public void Greet()
    {
        words?.End();
        words = null;
        if (shown != "" && place.GetCurrentCharacter() is { } animal && animal.Exists())
            MakeWay(animal).Forget("Showing how the neighbour leaves");
    }

    private async Task MakeWay(Component animal)
    {
        animal.SceneObject.Get<Figure>()?.Wave();
        await Host.Clock.GameDelay(SECONDS_TO_WAVE, animal.UntilDestroyed);
        await place.Transform.ScaleTo(0f, POP_SECONDS, Curve.InQuad);
        if (animal.Exists())
            Leave();
    }

    public void Leave()
    {
        words?.End();
        (words, shown) = (null, "");
        place.RemoveLastCharacter();
        this.Hide();
    }
}
