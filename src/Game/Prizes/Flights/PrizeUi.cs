namespace Kestrane.Ombrix;

/// <summary>The flights of a screen by their names, and the counters that count what arrives.</summary>
public sealed class PrizeUi : Component
{
    private readonly List<UiMove> particles = [];

    /// <summary>The latest flight of each mover. A mover has one number of pictures and one listener, so the next flight waits for it.</summary>
    private readonly Dictionary<UiMove, Task> flights = [];

    /// <summary>The first picture of any flight has arrived.</summary>
    public event Action? OnFirstScore;

    public void Add(UiMove particle)
    {
        particles.Add(particle);
        particle.OnFirstOne += () => OnFirstScore.Raise();
    }

    /// <summary>The mover with that name. If there is none, that is logged and the answer is null.</summary>
    public UiMove? Find(string id)
    {
        UiMove? found = particles.Find(particle => particle.Id == id);
        if (found == null)
        {
            string known = string.Join(", ", particles.Select(particle => particle.Id));
            Host.Report($"[PrizeUi] No particle registered with Id '{id}' on '{SceneObject.Name}' "
                + $"(scene '{SceneObject.Scene.Name}'). Registered ids: [{known}].");
        }
        return found;
    }

    /// <summary>Lets pictures fly; each adds its amount to the counter, if there is one. Ends when the last has arrived.</summary>
    public Task PlayPrizeEffect(
        string particleName, Counter? counter, long amountVfxDup, long amountOfParticles, IReadOnlyList<Vector3>? origins = null,
        Transform? destination = null, float delayTime = 0f, IReadOnlyList<Vector3>? offsets = null) =>
        Fly(particleName, counter, amountVfxDup, amountOfParticles, delayTime,
            mover => mover.MoveToRoutine(origins, destination, offsets));

    /// <summary>Like the overload above, with other pictures.</summary>
    public Task PlayPrizeEffect(
        string particleName, Counter? counter, long amountVfxDup, long amountOfParticles,
        IReadOnlyList<Dictionary<string, object?>> images, float delayTime = 0f, Transform? destination = null) =>
        Fly(particleName, counter, amountVfxDup, amountOfParticles, delayTime, async mover =>
        {
            await mover.ChangeImage(images);
            await mover.MoveToRoutine(null, destination, null);
        });

    private async Task Fly(
        string particleName, Counter? counter, long pictures, long amountOfEach, float delay, Func<UiMove, Task> move)
    {
        if (pictures == 0 || amountOfEach == 0)
            return;

        await Clock.Delay(delay, UntilDestroyed);
        if (Find(particleName) is not { } mover)
            return;

        Task before = flights.GetValueOrDefault(mover, Task.CompletedTask);
        Task flight = FlyNext();
        flights[mover] = flight;
        await flight;

        async Task FlyNext()
        {
            // A failure of the previous flight is reported to its own caller.
            await before.WhenOver();
            mover.OneFinish = () => counter?.IncreaseValue(amountOfEach, 1);
            mover.amountVfxDup = pictures;
            mover.oneAmountValue = amountOfEach;
            await move(mover);
        }
    }
}
