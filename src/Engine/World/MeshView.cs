namespace Kestrane.Engine;

public sealed class MeshView : Component
{
    public Mesh? Mesh { get; set; }
    public Material Material { get; set; } = new();
}
