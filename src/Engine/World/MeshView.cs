namespace Kestrane.Engine;

public sealed class MeshView : Component
{
    public Mesh? Mesh { get; set; }
    public Material Material { get; set; } = new();

    /// <summary>The line in which the mesh cuts the water, which the waves follow.</summary>
    internal ShoreOutline Shore { get; } = new();
}
