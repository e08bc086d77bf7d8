using Microsoft.Xna.Framework.Graphics;

namespace Kestrane.Engine;

/// <summary>
/// Hands plain GLSL to the graphics library in the container that it reads its compiled effects from, so that no HLSL
/// compiler is needed.
/// </summary>
internal static class ShaderEffect
{
    private const byte FORMAT_VERSION = 11;
    private const byte OPENGL = 0;

    private static int keys;

    public static Effect Load(GraphicsDevice device, string name, params ReadOnlySpan<string> switches)
    {
        ShaderSource source = new(name, switches);
        using MemoryStream stream = new();
        using BinaryWriter writer = new(stream);

        writer.Write("MGFX"u8);
        writer.Write(FORMAT_VERSION);
        writer.Write(OPENGL);
        writer.Write(Interlocked.Increment(ref keys));

        WriteBuffer(writer, source);
        writer.Write(2);
        WriteVertexShader(writer, source, name);
        WriteFragmentShader(writer, source, name);
        WriteParameters(writer, source);
        WriteTechnique(writer);
        writer.Write("MGFX"u8);

        writer.Flush();
        return new Effect(device, stream.ToArray());
    }

    private static void WriteBuffer(BinaryWriter writer, ShaderSource source)
    {
        const int ROW = 16;
        writer.Write(1);
        writer.Write(ShaderSource.BUFFER);
        writer.Write((short)(source.RowCount * ROW));
        writer.Write(source.Matrices.Count + source.Vectors.Count);
        for (int i = 0; i < source.Matrices.Count + source.Vectors.Count; i++)
        {
            writer.Write(i);
            writer.Write((ushort)((i < source.Matrices.Count ? i * 4 : source.Matrices.Count * 3 + i) * ROW));
        }
    }

    private static void WriteVertexShader(BinaryWriter writer, ShaderSource source, string name)
    {
        WriteCode(writer, true, name, source.Vertex);
        writer.Write((byte)0);
        WriteUsedBuffer(writer);
        writer.Write((byte)source.Attributes.Count);
        foreach (string attribute in source.Attributes)
        {
            // Position, Color1, TextureCoordinate2 and so on, as the vertex declarations call them.
            string usage = attribute.TrimEnd('0', '1', '2', '3');
            writer.Write(attribute);
            writer.Write((byte)Enum.Parse<VertexElementUsage>(usage));
            writer.Write((byte)(usage == attribute ? 0 : attribute[^1] - '0'));
            writer.Write((short)0);
        }
    }

    private static void WriteFragmentShader(BinaryWriter writer, ShaderSource source, string name)
    {
        WriteCode(writer, false, name, source.Fragment);
        writer.Write((byte)source.Textures.Count);
        for (int i = 0; i < source.Textures.Count; i++)
        {
            writer.Write((byte)0);
            writer.Write((byte)i);
            writer.Write((byte)i);
            writer.Write(false);
            writer.Write(source.Textures[i]);
            writer.Write((byte)(source.Matrices.Count + source.Vectors.Count + i));
        }

        WriteUsedBuffer(writer);
        writer.Write((byte)0);
    }

    private static void WriteCode(BinaryWriter writer, bool isVertexShader, string name, string code)
    {
        byte[] bytes = System.Text.Encoding.ASCII.GetBytes(code);
        writer.Write(isVertexShader);
        writer.Write(name);
        writer.Write("main");
        writer.Write(bytes.Length);
        writer.Write(bytes);
    }

    private static void WriteUsedBuffer(BinaryWriter writer)
    {
        writer.Write((byte)1);
        writer.Write((byte)0);
    }

    private static void WriteParameters(BinaryWriter writer, ShaderSource source)
    {
        writer.Write(source.Matrices.Count + source.Vectors.Count + source.Textures.Count);
        foreach (string matrix in source.Matrices)
            WriteParameter(writer, EffectParameterClass.Matrix, EffectParameterType.Single, matrix, 4, 4);
        foreach (string vector in source.Vectors)
            WriteParameter(writer, EffectParameterClass.Vector, EffectParameterType.Single, vector, 1, 4);
        foreach (string texture in source.Textures)
            WriteParameter(writer, EffectParameterClass.Object, EffectParameterType.Texture2D, texture, 0, 0);
    }

    private static void WriteParameter(
        BinaryWriter writer, EffectParameterClass kind, EffectParameterType type, string name, byte rows, byte columns)
    {
        writer.Write((byte)kind);
        writer.Write((byte)type);
        writer.Write(name);
        writer.Write("");
        writer.Write(0);
        writer.Write(rows);
        writer.Write(columns);
        writer.Write(0);
        writer.Write(0);
        for (int i = 0; i < rows * columns; i++)
            writer.Write(0f);
    }

    private static void WriteTechnique(BinaryWriter writer)
    {
        writer.Write(1);
        writer.Write("Technique");
        writer.Write(0);
        writer.Write(1);
        writer.Write("Pass");
        writer.Write(0);
        writer.Write(0);
        writer.Write(1);
        for (int states = 0; states < 3; states++)
            writer.Write(false);
    }
}
