namespace Kestrane.Ombrix;

/// <summary>Does something now and then, so that nothing on the screen looks dead.</summary>
public sealed class RandomAnimationIntervals : Component
{
    [SceneData] internal Action play = null!;
    [SceneData] internal float minInterval = 1f, maxInterval = 5f;

    private float secondsLeft;

    public override void Enabled()
    {
        base.Enabled();
        Wait();
    }

    public override void Update(float deltaTime)
    {
        secondsLeft -= deltaTime;
        if (secondsLeft > 0f)
            return;

        Wait();
        play();
    }

    private void Wait() => secondsLeft = float.Lerp(minInterval, maxInterval, Luck.NextSingle());
}
