using Microsoft.Xna.Framework.Graphics;

namespace Kestrane.Engine;

/// <summary>Draws an effect over a whole picture.</summary>
internal sealed class CoverPass : IDisposable
{
    private readonly VertexBuffer corners;
    private readonly Effect copy;

    public CoverPass(GraphicsDevice device)
    {
        copy = ShaderEffect.Load(device, "cover/copy");

        // One triangle that reaches beyond the picture covers it without a seam.
        corners = new(device, new VertexDeclaration(
            new VertexElement(0, VertexElementFormat.Vector2, VertexElementUsage.Position, 0)), 3, BufferUsage.WriteOnly);
        corners.SetData([new Vector2(-1f, -1f), new Vector2(-1f, 3f), new Vector2(3f, -1f)]);
    }

    public void Draw(GraphicsDevice device, EffectPass pass)
    {
        pass.Apply();
        device.SetVertexBuffer(corners);
        device.DrawPrimitives(PrimitiveType.TriangleList, 0, 1);
    }

    /// <summary>Puts a picture in place of everything that was drawn.</summary>
    public void Copy(GraphicsDevice device, Texture2D picture)
    {
        device.BlendState = BlendState.Opaque;
        device.DepthStencilState = DepthStencilState.None;
        device.RasterizerState = RasterizerState.CullNone;
        device.SamplerStates[0] = SamplerState.PointClamp;
        copy.Parameters["Source"].SetValue(picture);

        // New textures were bound without the library's knowledge since the last time.
        device.Textures[0] = null;
        Draw(device, copy.CurrentTechnique.Passes[0]);
    }

    public void Dispose()
    {
        corners.Dispose();
        copy.Dispose();
    }
}
