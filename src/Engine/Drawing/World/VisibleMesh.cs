namespace Kestrane.Engine;

/// <summary>A form that may be in the picture, with a ball around it.</summary>
internal struct VisibleMesh
{
    public MeshView View;
    public Mesh Mesh;
    public Material Material;
    public Matrix4x4 World;
    public Vector3 Center;
    public float Radius;

    /// <summary>From the camera that is drawing.</summary>
    public float Distance;

    /// <summary>Something behind it is seen too, and it throws no shadow.</summary>
    public readonly bool IsClear => Material.Color.A < byte.MaxValue;
    public readonly bool IsSolid => Material.Surface == Surface.Solid && !IsClear;

    /// <summary>In which order it is drawn.</summary>
    public readonly int Layer => IsClear ? int.MaxValue : (int)Material.Surface;
}
