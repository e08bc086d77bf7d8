using Microsoft.Xna.Framework.Graphics;

namespace Kestrane.Engine;

/// <summary>A mesh as the graphics card holds it.</summary>
internal sealed class MeshBuffers : IDisposable
{
    private readonly int version;
    private readonly VertexBuffer vertices;
    private readonly IndexBuffer indices;

    public MeshBuffers(GraphicsDevice device, Mesh mesh)
    {
        version = mesh.Version;
        vertices = new(device, MeshVertex.DECLARATION, mesh.Vertices.Length, BufferUsage.WriteOnly);
        vertices.SetData(mesh.Vertices.ToArray());

        // Indices of 16 bits reach every vertex of most meshes, and take half the memory.
        if (mesh.Vertices.Length <= ushort.MaxValue)
        {
            ushort[] corners = new ushort[mesh.Indices.Length];
            for (int i = 0; i < corners.Length; i++)
                corners[i] = (ushort)mesh.Indices[i];
            indices = new(device, IndexElementSize.SixteenBits, corners.Length, BufferUsage.WriteOnly);
            indices.SetData(corners);
        }
        else
        {
            indices = new(device, IndexElementSize.ThirtyTwoBits, mesh.Indices.Length, BufferUsage.WriteOnly);
            indices.SetData(mesh.Indices.ToArray());
        }

        // To carry them over, the card was told to use them. The device has to know, or draws the next thing with them.
        device.Indices = indices;
    }

    /// <summary>The game time at which the mesh was last drawn.</summary>
    public double LastUse { get; set; }

    /// <summary>False when the mesh has grown, or belongs to another window now.</summary>
    public bool Fits(GraphicsDevice device, Mesh mesh) => version == mesh.Version && vertices.GraphicsDevice == device;

    public void Draw(GraphicsDevice device)
    {
        device.SetVertexBuffer(vertices);
        device.Indices = indices;
        device.DrawIndexedPrimitives(PrimitiveType.TriangleList, 0, 0, indices.IndexCount / 3);
    }

    public void Dispose()
    {
        vertices.Dispose();
        indices.Dispose();
    }
}
