/*
 * Averages the real time between frames and writes it to a label at each update.
 */
using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>Shows the frame time, smoothed to be readable.</summary>
public sealed class FPSDisplay : Component
{
    private const float SHARE_OF_NEWEST = 0.1f;

    [SceneData] internal Label label = null!;

    private float deltaTime;

    public override void Update(float _)
    {
        // From 20 ms, a frame of 30 ms gives 21 ms.
        deltaTime += (Clock.RealDelta - deltaTime) * SHARE_OF_NEWEST;
        label.Text = string.Create(CultureInfo.InvariantCulture, $"{deltaTime * 1000f:0.0} ms ({1f / deltaTime:0.} fps)");
    }
}
