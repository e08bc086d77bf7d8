namespace Kestrane.Stage;

/// <summary>A page of the gallery with an animation. A strip shows all of it, a single picture its most typical moment.</summary>
public sealed class MotionPage : Component, ITakesItsTime
{
    [SceneData] internal Func<Task> play = null!;
    [SceneData] internal float seconds, best;

    public float Seconds => seconds;

    public Task GetReady() => Clock.GameDelay(best);

    public override void Started()
    {
        base.Started();
        play().Forget("Showing a motion");
    }
}
