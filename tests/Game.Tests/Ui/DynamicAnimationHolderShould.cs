using Kestrane.Ombrix;

namespace Kestrane.Tests.Ui;

public sealed class DynamicAnimationHolderShould : IDisposable
{
    private readonly HeadlessGame game = new(typeof(DynamicAnimationHolder).Assembly);
    private readonly DynamicAnimationHolder holder;
    private readonly DynamicAnimator[] parts;

    public DynamicAnimationHolderShould()
    {
        game.Host.Assets.AddClasses(typeof(Drift).Assembly);
        holder = game.Host.Scenes.Active.Add<DynamicAnimationHolder>();
        parts = [Part("badge"), Part("movement"), Part("lost")];
    }

    [Fact]
    public async Task MoveThePartsThatTheServerNamesUntilTheyAreUnloaded()
    {
        game.ExpectsErrors = true;
        Animator?[] moving = await holder.CreateAssets(
        [
            new() { ["id"] = "movement_animation_address", ["address"] = "testDrift" },
            new() { ["id"] = "lost", ["address"] = "no such animation" },
        ]);
        Assert.Equal([parts[1].animator, null], moving);
        Assert.Single(game.Errors);

        game.Run(1.1f);
        Assert.Equal([0f, 10f, 0f], Places());

        // A part whose animation was unloaded must not start moving again when it is shown again.
        holder.UnloadAssets();
        SceneObject part = parts[1].SceneObject;
        part.Transform.Position = Vector3.Zero;
        part.SetActive(false);
        part.SetActive(true);
        game.Run(1.1f);
        Assert.Equal([0f, 0f, 0f], Places());
    }

    public void Dispose() => game.Dispose();

    private IEnumerable<float> Places() => parts.Select(part => part.Transform.Position.X);

    private DynamicAnimator Part(string id)
    {
        Transform part = holder.Add<Transform>(id).AnimationId(id);
        return part.SceneObject.Get<DynamicAnimator>()!;
    }

    [Asset("testDrift")]
    private sealed class Drift : IAnimation
    {
        public void Describe(Animator animator) =>
            animator.State("Drift", 1f).Track(share => animator.Transform.Position = new Vector3(10f * share, 0f, 0f));
    }
}
