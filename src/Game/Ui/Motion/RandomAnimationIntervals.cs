/*
 * Counts down in Update and calls play at zero; enabling draws a new interval, so time left from
 * before is dropped.
 */
namespace Kestrane.Ombrix;

/// <summary>Plays an animation at random intervals, so that the screen looks alive.</summary>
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

    /// <summary>
    /// With 1 and 5, a draw of 0.5 gives 3 seconds.
    /// </summary>
    private void Wait() => secondsLeft = float.Lerp(minInterval, maxInterval, Luck.NextSingle());
}
