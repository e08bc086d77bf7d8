using Microsoft.Xna.Framework.Graphics;

namespace Kestrane.Engine;

/// <summary>Draws an effect over a whole picture.</summary>
internal sealed class CoverPass : IDisposable
{
    private readonly VertexBuffer corners;

    public CoverPass(GraphicsDevice device)
    {
        // One triangle that reaches beyond the picture covers it without a seam.
        corners = new(device, new VertexDeclaration(new VertexElement(0, VertexElementFormat.Vector2, VertexElementUsage.Position, 0)), 3, BufferUsage.WriteOnly);
        corners.SetData([new Vector2(-1f, -1f), new Vector2(-1f, 3f), new Vector2(3f, -1f)]);
    }

    public void Draw(GraphicsDevice device, EffectPass pass)
    {
        pass.Apply();
        device.SetVertexBuffer(corners);
        device.DrawPrimitives(PrimitiveType.TriangleList, 0, 1);
    }

    public void Dispose() => corners.Dispose();
}
