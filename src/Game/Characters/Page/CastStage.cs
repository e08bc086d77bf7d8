namespace Kestrane.Ombrix;

/// <summary>Shows one animal at a time on its pillar in the sea. It looks at the player and plays its idle animation.</summary>
public sealed class CastStage : Component
{
    private const float FACES_PLAYER = 176f;
    private const float SECONDS_TO_LAND = 1.1f;

    /// <summary>The share of an animal at which its face gets colours.</summary>
    private const float FACE = 0.55f;

    /// <summary>The animal's place before the camera, so near that the player doesn't see that nothing is under its feet.</summary>
    private static readonly Vector3 near = new(0f, -0.6f, -2.4f);

    [SceneData] internal StageView view = null!;
    [SceneData] internal CharacterUI place = null!;
    [SceneData] internal MeshView pedestal = null!;
    [SceneData] internal Silhouette silhouette = null!;

    /// <summary>Shown behind an animal that isn't won yet.</summary>
    [SceneData] internal Component sunlight = null!;

    /// <summary>Lies over the face until that is seen.</summary>
    [SceneData] internal Component question = null!;

    private Character? animal;
    private string shownModel = "";
    private int invitations;

    /// <summary>Shows an animal. Of several calls, the last one wins. If a model can't be loaded, the previous animal stays.</summary>
    /// <param name="model">An asset's name: "Characters/Fox".</param>
    public async Task<Character?> Invite(string model, Color cloth)
    {
        int invitation = ++invitations;
        bool isThere = shownModel == model && animal.Exists();
        ILayout<Character>? layout = isThere ? null : await Host.Assets.Load<ILayout<Character>>(model);
        if (invitation != invitations || !this.Exists() || (layout == null && !isThere))
            return animal;

        silhouette.Forget();
        sunlight.Hide();
        question.Hide();
        if (isThere)
        {
            place.ResetCharacterPosition(isResetNow: false);
            animal!.Transform.LocalPosition = default;
            return animal;
        }

        if (animal.Exists())
            animal.SceneObject.Destroy();

        (shownModel, pedestal.Mesh) = (model, CastForms.Pedestal(cloth));
        animal = place.Add(layout!).Standing(0f, 0f, 0f, FACES_PLAYER);
        place.Render(animal, isLocked: false, isUnlockCharacter: false);
        Land(animal).Forget("Letting an animal land");
        return animal;
    }

    /// <summary>Shows the animal as a silhouette, of which the given share has its colours, from the feet up.</summary>
    public void Hide(float share)
    {
        if (!animal.Exists())
            return;

        sunlight.Show();
        animal.SceneObject.Get<Figure>()!.StandStill();
        silhouette.Hide(animal, share);
        question.SceneObject.SetActive(share < FACE);
    }

    public Task Reveal(float share, float seconds)
    {
        if (share >= FACE)
            question.Hide();
        return silhouette.Fill(share, seconds);
    }

    /// <summary>The animal jumps down, lands before the camera and waves.</summary>
    public async Task ComeForward(Component screen)
    {
        if (!animal.Exists())
            return;

        // The player may have turned the animal, and the place with it.
        if (place.rotator.IsTurned)
            await place.rotator.ResetPoition(isResetNow: false);
        await animal.FlyTo(place.Transform.ToWorld(near), height: 0.5f, seconds: 0.5f);
        if (!animal.Exists())
            return;

        animal.SceneObject.Get<Figure>()!.Wave();
        view.camera.Feel().ComeCloser(0.4f);
        screen.Shout("Hello!", Weight.Perfect);
    }

    /// <summary>Answers a tap on the animal.</summary>
    internal void Greet()
    {
        if (animal.Exists())
            animal.SceneObject.Get<Figure>()!.Wave();
    }

    internal void ShowHabit()
    {
        if (animal.Exists() && !silhouette.IsHiding)
            animal.SceneObject.Get<Figure>()!.ShowHabit();
    }

    private async Task Land(Character arrived)
    {
        arrived.OnRevive.Raise();
        await Clock.GameDelay(SECONDS_TO_LAND, arrived.UntilDestroyed);
        if (arrived == animal)
            ShowHabit();
    }
}
