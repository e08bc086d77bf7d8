namespace Kestrane.Engine;

/// <summary>Puts everything on the canvases in its place, and tells what is seen there.</summary>
internal sealed class Canvases(GameHost host)
{
    private readonly GameHost host = host;

    /// <summary>Once a frame, before it is drawn.</summary>
    public void Arrange() { }

    /// <summary>
    /// The canvases that can be seen now, from the back to the front; first those that stand in the world. Gathered anew by
    /// each call, so read it once a frame, after <see cref="Arrange"/>. Nothing is allocated for it.
    /// </summary>
    public ReadOnlySpan<VisibleCanvas> Gather() => throw null!;
}
