using System.Runtime.InteropServices;
using Microsoft.Xna.Framework.Graphics;

namespace Kestrane.Engine;

/// <summary>A corner of something flat. Colours have their alpha multiplied in; with an alpha of 0 they glow.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct QuadVertex
{
    public static readonly VertexDeclaration Declaration = new(
        new VertexElement(0, VertexElementFormat.Vector3, VertexElementUsage.Position, 0),
        new VertexElement(12, VertexElementFormat.Vector2, VertexElementUsage.TextureCoordinate, 0),
        new VertexElement(20, VertexElementFormat.Color, VertexElementUsage.Color, 0),
        new VertexElement(24, VertexElementFormat.Color, VertexElementUsage.Color, 1),
        new VertexElement(28, VertexElementFormat.Vector2, VertexElementUsage.TextureCoordinate, 1));

    public Vector3 Position;
    public Vector2 TexturePlace;
    public Color Color;
    public Color Outline;

    /// <summary>For letters: how sharp their edge is, and where their outline ends. Otherwise 0.</summary>
    public Vector2 Shape;
}
