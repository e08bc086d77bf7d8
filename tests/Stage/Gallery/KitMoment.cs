using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>A page that fills itself, and may wait for a moment of a movement.</summary>
internal sealed class KitMoment : Component, ITakesItsTime
{
    [SceneData] internal Func<Task> show = null!;

    public Task GetReady() => show();

    /// <summary>The same movement several times, each a little further than the one before it.</summary>
    public async Task Strip(int count, float seconds, Action<int> begin)
    {
        // Slowly enough that no frame is too long for a step.
        for (int i = count - 1; i > 0; i--)
        {
            begin(i);
            await Clock.Delay(seconds / (count - 1));
        }
        begin(0);
        await Clock.NextFrame();
    }
}
