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
        vertices = new(device, MeshVertex.Declaration, mesh.Vertices.Length, BufferUsage.WriteOnly);
        vertices.SetData(mesh.Vertices.ToArray());

        indices = mesh.Indices.Upload(device);

        // The upload has bound these indices without the device's knowledge, which would draw the next mesh with them.
        device.Indices = indices;
    }

    /// <summary>When the mesh was last drawn, see <see cref="GameHost.TimeInSight"/>.</summary>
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
