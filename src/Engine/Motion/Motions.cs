namespace Kestrane.Engine;

/// <summary>Everything that moves by itself: tweens, animators, particles and virtual cameras, in this order.</summary>
internal sealed class Motions(GameHost host) : IDisposable
{
    private readonly GameHost host = host;

    /// <summary>Once a frame, after the late updates, with the times that the clock shows.</summary>
    public void Step() { }

    public void Dispose() { }
}
