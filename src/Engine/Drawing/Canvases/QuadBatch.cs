using System.Runtime.InteropServices;
using Microsoft.Xna.Framework.Graphics;
using Xna = Microsoft.Xna.Framework;

namespace Kestrane.Engine;

/// <summary>All flat things of a frame. Their quads are gathered first, uploaded to the graphics card at once, and drawn in few runs.</summary>
internal sealed class QuadBatch : IDisposable
{
    private const int CORNERS = 4;
    private const int MAX_QUADS_PER_DRAW = ushort.MaxValue / CORNERS;

    private readonly GraphicsDevice device;
    private readonly IndexBuffer indices;
    private readonly Effect plain, masked;
    private readonly List<QuadRun> runs = [];
    private QuadVertex[] vertices = new QuadVertex[4096 * CORNERS];
    private DynamicVertexBuffer? buffer;
    private int count;

    public QuadBatch(GraphicsDevice device)
    {
        this.device = device;
        plain = ShaderEffect.Load(device, "quads");
        masked = ShaderEffect.Load(device, "quads", "MASKED");

        ReadOnlySpan<byte> twoTriangles = [0, 1, 2, 0, 2, 3];
        ushort[] order = new ushort[MAX_QUADS_PER_DRAW * twoTriangles.Length];
        for (int i = 0; i < order.Length; i++)
            order[i] = (ushort)(i / twoTriangles.Length * CORNERS + twoTriangles[i % twoTriangles.Length]);
        indices = new(device, IndexElementSize.SixteenBits, order.Length, BufferUsage.WriteOnly);
        indices.SetData(order);
    }

    public int RunCount => runs.Count;

    public void Clear()
    {
        count = 0;
        runs.Clear();
    }

    /// <summary>The quads that follow are drawn separately, with another view.</summary>
    public void StartRun() => runs.Add(default);

    /// <summary>The corners of a new quad, to be filled in order around it.</summary>
    public Span<QuadVertex> Add(TilePage page) => Add(page, null, false, default);

    public Span<QuadVertex> Add(TilePage page, Tile? mask, bool isOutsideMask, Matrix4x4 maskSpace)
    {
        if (count + CORNERS > vertices.Length)
            Array.Resize(ref vertices, vertices.Length * 2);

        Span<QuadRun> all = CollectionsMarshal.AsSpan(runs);
        ref QuadRun last = ref all[^1];
        if (last.Count == 0)
            last = new QuadRun { First = count / CORNERS, Page = page, Mask = mask, IsOutsideMask = isOutsideMask, MaskSpace = maskSpace };
        else if (last.Page != page || last.Mask != mask || last.IsOutsideMask != isOutsideMask || (mask is not null && last.MaskSpace != maskSpace))
        {
            runs.Add(default);
            return Add(page, mask, isOutsideMask, maskSpace);
        }

        last.Count++;
        count += CORNERS;
        return vertices.AsSpan(count - CORNERS, CORNERS);
    }

    /// <summary>Uploads all quads. No more can be added until they are drawn.</summary>
    public void Upload()
    {
        if (count == 0)
            return;

        if (buffer is null || buffer.VertexCount < vertices.Length)
        {
            buffer?.Dispose();
            buffer = new(device, QuadVertex.Declaration, vertices.Length, BufferUsage.WriteOnly);
        }

        buffer.SetData(vertices, 0, count, SetDataOptions.Discard);
    }

    public void Draw(int firstRun, int endRun, in Matrix4x4 view)
    {
        if (firstRun == endRun)
            return;

        device.BlendState = BlendState.AlphaBlend;
        device.RasterizerState = RasterizerState.CullNone;
        device.SamplerStates[0] = device.SamplerStates[1] = SamplerState.LinearClamp;
        device.SetVertexBuffer(buffer);
        device.Indices = indices;
        for (int i = firstRun; i < endRun; i++)
        {
            QuadRun run = runs[i];
            if (run.Count == 0)
                continue;

            Apply(run, view);
            for (int done = 0; done < run.Count; done += MAX_QUADS_PER_DRAW)
            {
                int now = Math.Min(run.Count - done, MAX_QUADS_PER_DRAW);
                device.DrawIndexedPrimitives(PrimitiveType.TriangleList, (run.First + done) * CORNERS, 0, now * 2);
            }
        }
    }

    public void Dispose()
    {
        indices.Dispose();
        plain.Dispose();
        masked.Dispose();
        buffer?.Dispose();
    }

    private void Apply(in QuadRun run, in Matrix4x4 view)
    {
        Effect effect = run.Mask is null ? plain : masked;
        effect.Parameters["ViewProjection"].SetValue((Xna.Matrix)view);
        effect.Parameters["Tiles"].SetValue(run.Page.Texture);
        if (run.Mask is { Page: { } maskPage } mask)
        {
            effect.Parameters["Mask"].SetValue(maskPage.Texture);
            effect.Parameters["MaskSpace"].SetValue((Xna.Matrix)run.MaskSpace);
            effect.Parameters["MaskTile"].SetValue(new Xna.Vector4(mask.Corner.X, mask.Corner.Y, mask.Extent.X, mask.Extent.Y));
            effect.Parameters["MaskSide"].SetValue(new Xna.Vector4(run.IsOutsideMask ? 1f : 0f, 0f, 0f, 0f));
        }

        effect.CurrentTechnique.Passes[0].Apply();
    }
}
