/*
 * Fades a material from its present colour to a given one, frame by frame in game time, and can
 * undo that.
 */
namespace Kestrane.Ombrix;

/// <summary>Changes a material's colour during the flight, like iron that begins to glow.</summary>
internal sealed class MaterialColorChanger(float secondsToStart, Material material, Color color, float colorChangeDuration)
    : TimeBasedExecution(secondsToStart)
{
    /// <summary>
    /// Read at construction, so Reset brings back this colour however often Execute has run.
    /// </summary>
    private readonly Color before = material.Color;

    public override IEnumerator<Wait> Execute(Clock clock)
    {
        Color old = material.Color;
        for (float share = 0f; share < 1f; share += clock.GameDelta / colorChangeDuration)
        {
            material.Color = Color.Lerp(old, color, share);
            yield return Wait.Frame;
        }
    }

    public override void Reset() => material.Color = before;
}
