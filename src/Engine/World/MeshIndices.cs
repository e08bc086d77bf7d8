using Microsoft.Xna.Framework.Graphics;

namespace Kestrane.Engine;

/// <summary>The vertices that the triangles of a mesh join, three for each. As long as 16 bits reach them all, they take half the memory.</summary>
internal sealed class MeshIndices
{
    private const int LEAST_ROOM = 48;

    private ushort[] narrow = [];

    /// <summary>Takes the place of the narrow ones once a number is too large for them.</summary>
    private int[]? wide;

    public int Count { get; private set; }

    public int this[int i] => wide is null ? narrow[i] : wide[i];

    public void Add(int vertex)
    {
        if (vertex > ushort.MaxValue && wide is null)
            (wide, narrow) = (Array.ConvertAll(narrow, static index => (int)index), []);
        if (Count == (wide?.Length ?? narrow.Length))
            Resize(Math.Max(LEAST_ROOM, Count * 2));

        if (wide is null)
            narrow[Count++] = (ushort)vertex;
        else
            wide[Count++] = vertex;
    }

    /// <summary>Adds those of another mesh, whose vertices have been added to this one's.</summary>
    /// <param name="first">The place of the other mesh's first vertex among this one's.</param>
    /// <param name="vertices">The number of all vertices now.</param>
    public void Add(MeshIndices others, int first, int vertices)
    {
        int added = others.Count;
        if (Count + added > (wide?.Length ?? narrow.Length))
            Resize(Math.Max(Count + added, Count * 2));

        if (wide is null && others.wide is null && vertices <= ushort.MaxValue)
        {
            ReadOnlySpan<ushort> from = others.narrow.AsSpan(0, added);
            Span<ushort> to = narrow.AsSpan(Count, added);
            for (int i = 0; i < from.Length; i++)
                to[i] = (ushort)(from[i] + first);
            Count += added;
            return;
        }

        for (int i = 0; i < added; i++)
            Add(first + others[i]);
    }

    /// <summary>Frees unused room.</summary>
    public void Trim() => Resize(Count);

    public IndexBuffer Upload(GraphicsDevice device)
    {
        IndexBuffer buffer = new(device, wide is null ? IndexElementSize.SixteenBits : IndexElementSize.ThirtyTwoBits, Count, BufferUsage.WriteOnly);
        if (wide is null)
            buffer.SetData(narrow, 0, Count);
        else
            buffer.SetData(wide, 0, Count);
        return buffer;
    }

    private void Resize(int room)
    {
        if (wide is null)
            Array.Resize(ref narrow, room);
        else
            Array.Resize(ref wide, room);
    }
}
