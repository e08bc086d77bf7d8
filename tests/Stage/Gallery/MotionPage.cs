namespace Kestrane.Stage;

/// <summary>A page of the gallery that moves: a strip shows all of it, a single picture its best moment.</summary>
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
