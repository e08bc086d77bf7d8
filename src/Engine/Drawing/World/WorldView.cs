namespace Kestrane.Engine;

/// <summary>What one camera sees, and in which light.</summary>
internal struct WorldView
{
    public Matrix4x4 ViewProjection;
    public Vector3 Eye;
    public Vector3 Ahead;

    /// <summary>Into the shadow map: x and y from 0 to 1, z is the depth from the sun.</summary>
    public Matrix4x4 ShadowSpace;
    public Vector3 SunDirection;
    public Color SunColor;
    public Color FillColor;
    public Color Background;

    /// <summary>Metres to the ground where the camera looks. What is fine and what is far is measured by it.</summary>
    public float Focus;
    public float Time;
}
