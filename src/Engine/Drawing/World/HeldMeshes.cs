using Microsoft.Xna.Framework.Graphics;

namespace Kestrane.Engine;

/// <summary>The forms that the graphics card holds. What nobody sees any more goes, as the garbage collector doesn't know how full the card is.</summary>
internal sealed class HeldMeshes(GraphicsDevice device) : IDisposable
{
    private const int VIEWS_UNTIL_GONE = 1800;

    private readonly List<(Mesh Mesh, MeshBuffers Buffers)> held = [];
    private int view;

    /// <summary>Before the forms of a view are used.</summary>
    public void BeginView()
    {
        view++;
        for (int i = held.Count - 1; i >= 0; i--)
            if (view - held[i].Buffers.LastUse > VIEWS_UNTIL_GONE)
            {
                LetGo(held[i].Mesh, held[i].Buffers);
                held.RemoveAt(i);
            }
    }

    public void Use(Mesh mesh)
    {
        if (mesh.Buffers is null || !mesh.Buffers.Fits(device, mesh))
        {
            mesh.Buffers?.Dispose();
            mesh.Buffers = new MeshBuffers(device, mesh);
            mesh.Trim();
            held.Add((mesh, mesh.Buffers));
        }

        mesh.Buffers.LastUse = view;
    }

    public void Dispose()
    {
        foreach ((Mesh mesh, MeshBuffers buffers) in held)
            LetGo(mesh, buffers);
    }

    private static void LetGo(Mesh mesh, MeshBuffers buffers)
    {
        buffers.Dispose();

        // Since then it may have grown, or been seen in another window.
        if (mesh.Buffers == buffers)
            mesh.Buffers = null;
    }
}
