using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>A page that fills itself, and can wait for a certain moment of an animation.</summary>
internal sealed class KitMoment : Component, ITakesItsTime
{
    [SceneData] internal Func<Task> show = null!;

    public Task GetReady() => show();

    /// <summary>Starts the same animation several times, each a little later, so that one picture shows its course.</summary>
    public async Task Strip(int count, float seconds, Action<int> begin)
    {
        // Waits between the starts, so that a long frame can't skip one.
        for (int i = count - 1; i > 0; i--)
        {
            begin(i);
            await Clock.Delay(seconds / (count - 1));
        }
        begin(0);
        await Clock.NextFrame();
    }
}
