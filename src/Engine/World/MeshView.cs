namespace Kestrane.Engine;

public sealed class MeshView : Component
{
    public Mesh? Mesh { get; set; }
    public Material Material { get; set; } = new();

    /// <summary>What the water around it follows.</summary>
    internal ShoreOutline Shore { get; } = new();
}
