using Microsoft.Xna.Framework.Graphics;

namespace Kestrane.Engine;

/// <summary>The meshes on the graphics card. Unused ones are freed here, because the garbage collector doesn't know how full the card is.</summary>
internal sealed class HeldMeshes(GameHost host, GraphicsDevice device) : IDisposable
{
    private const double SECONDS_UNTIL_GONE = 30;

    private readonly Dictionary<Mesh, MeshBuffers> held = [];

    /// <summary>Call it before the meshes of a view are used.</summary>
    public void BeginView()
    {
        foreach ((Mesh mesh, MeshBuffers buffers) in held)
            if (host.TimeInSight - buffers.LastUse > SECONDS_UNTIL_GONE)
            {
                LetGo(mesh, buffers);
                held.Remove(mesh);
            }
    }

    public void Use(Mesh mesh)
    {
        if (mesh.Buffers is null || !mesh.Buffers.Fits(device, mesh))
        {
            mesh.Buffers?.Dispose();
            mesh.Buffers = new MeshBuffers(device, mesh);
            mesh.Trim();
            held[mesh] = mesh.Buffers;
        }

        mesh.Buffers.LastUse = host.TimeInSight;
    }

    public void Dispose()
    {
        foreach ((Mesh mesh, MeshBuffers buffers) in held)
            LetGo(mesh, buffers);
    }

    private static void LetGo(Mesh mesh, MeshBuffers buffers)
    {
        buffers.Dispose();

        // The mesh may have newer buffers, if it was drawn in another window.
        if (mesh.Buffers == buffers)
            mesh.Buffers = null;
    }
}
