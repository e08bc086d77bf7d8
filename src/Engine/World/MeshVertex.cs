using System.Runtime.InteropServices;
using Microsoft.Xna.Framework.Graphics;

namespace Kestrane.Engine;

/// <summary>A corner of a mesh, as the graphics card takes it: there are hundreds of thousands of them, so each is packed into 24 bytes.</summary>
[StructLayout(LayoutKind.Sequential)]
internal readonly record struct MeshVertex
{
    /// <summary>The part of a texture, in its widths and heights, that can be reached from its corner; the shaders count on it.</summary>
    private const float TEXTURE_REACH = 8f;

    /// <summary>In the order of the fields.</summary>
    public static readonly VertexDeclaration Declaration = new(
        new VertexElement(0, VertexElementFormat.Vector3, VertexElementUsage.Position, 0),
        new VertexElement(12, VertexElementFormat.NormalizedShort2, VertexElementUsage.Normal, 0),
        new VertexElement(16, VertexElementFormat.Color, VertexElementUsage.Color, 0),
        new VertexElement(20, VertexElementFormat.NormalizedShort2, VertexElementUsage.TextureCoordinate, 0));

    private readonly Vector3 position;
    private readonly short normalX, normalZ;
    private readonly Color color;
    private readonly short textureX, textureY;

    public MeshVertex(Vector3 position, Vector3 normal, Color color, Vector2 textureCoordinate)
    {
        this.position = position;
        this.color = color;
        (normalX, normalZ) = Fold(normal);
        (textureX, textureY) = (Pack(textureCoordinate.X / TEXTURE_REACH), Pack(textureCoordinate.Y / TEXTURE_REACH));
    }

    public Vector3 Position
    {
        get => position;
        init => position = value;
    }

    /// <summary>Of length 1.</summary>
    public Vector3 Normal
    {
        get
        {
            float x = Unpack(normalX), z = Unpack(normalZ), y = 1f - MathF.Abs(x) - MathF.Abs(z), below = MathF.Max(-y, 0f);
            return Vector3.Normalize(new(x - MathF.CopySign(below, x), y, z - MathF.CopySign(below, z)));
        }
        init => (normalX, normalZ) = Fold(value);
    }

    public Color Color
    {
        get => color;
        init => color = value;
    }

    public Vector2 TextureCoordinate => new Vector2(Unpack(textureX), Unpack(textureY)) * TEXTURE_REACH;

    /// <summary>
    /// All directions lie on an octahedron, and seen from above its upper half fills a square standing on its corner. The lower half is
    /// folded outwards into the corners around it.
    /// </summary>
    private static (short X, short Z) Fold(Vector3 normal)
    {
        normal /= MathF.Abs(normal.X) + MathF.Abs(normal.Y) + MathF.Abs(normal.Z);
        return normal.Y >= 0f
            ? (Pack(normal.X), Pack(normal.Z))
            : (Pack(MathF.CopySign(1f - MathF.Abs(normal.Z), normal.X)), Pack(MathF.CopySign(1f - MathF.Abs(normal.X), normal.Z)));
    }

    private static short Pack(float value) => (short)MathF.Round(Math.Clamp(value, -1f, 1f) * short.MaxValue);
    private static float Unpack(short value) => (float)value / short.MaxValue;
}
