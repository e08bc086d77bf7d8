namespace Kestrane.Engine;

/// <summary>A mesh that may be visible, with a ball around it.</summary>
internal struct VisibleMesh
{
    public MeshView View;
    public Mesh Mesh;
    public Material Material;
    public Matrix4x4 World;
    public Vector3 Center;
    public float Radius;

    /// <summary>The distance from the camera that is drawing.</summary>
    public float Distance;

    /// <summary>The mesh is transparent, and throws no shadow.</summary>
    public readonly bool IsClear => Material.Color.A < byte.MaxValue;
    public readonly bool IsSolid => Material.Surface == Surface.Solid && !IsClear;

    /// <summary>Meshes of a lower layer are drawn first.</summary>
    public readonly int Layer => IsClear ? int.MaxValue : (int)Material.Surface;
}
