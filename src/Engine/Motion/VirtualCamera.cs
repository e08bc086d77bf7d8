namespace Kestrane.Engine;

/// <summary>
/// A wish where the camera should stand: so that all targets are in the picture, seen along its own z.
/// The one with the highest priority among the visible ones is met; after a change the camera glides over.
/// </summary>
public sealed class VirtualCamera : Component
{
    public int Priority { get; set; }
    public List<Transform> Targets { get; }

    /// <summary>Room around the targets.</summary>
    public float Margin { get; set; }
    public float BlendSeconds { get; set; }
}
