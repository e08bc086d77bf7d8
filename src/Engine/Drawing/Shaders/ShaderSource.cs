using System.Text;
using System.Text.RegularExpressions;

namespace Kestrane.Engine;

/// <summary>
/// A pair of GLSL files, <c>name.vert</c> and <c>name.frag</c>, beside this class. They are written in plain GLSL 1.20 with
/// row vectors, as in System.Numerics (<c>position * World</c>), may <c>#include "other.glsl"</c>, and finish positions with
/// <c>ToScreen</c>. All uniforms but textures are gathered in one array, which is what the graphics library can set.
/// </summary>
internal sealed partial class ShaderSource
{
    private const string PROLOGUE = "#version 120\n";

    // The library draws upside down into textures and keeps depth from 0 to 1; both are put right here.
    private const string TO_SCREEN = """
        uniform vec4 posFixup;
        vec4 ToScreen(vec4 p) { p.y *= posFixup.y; p.xy += posFixup.zw * p.ww; p.z = p.z * 2.0 - p.w; return p; }

        """;

    private readonly List<string> matrices = [], vectors = [], textures = [], attributes = [];

    /// <param name="name">Of both files; a different fragment file may be named after a slash.</param>
    /// <param name="switches">Names that <c>#ifdef</c> asks for.</param>
    public ShaderSource(string name, params ReadOnlySpan<string> switches)
    {
        string[] files = name.Split('/');
        string vertex = Read(files[0] + ".vert"), fragment = Read(files[^1] + ".frag");
        Find(vertex);
        Find(fragment);

        StringBuilder shared = new(PROLOGUE);
        foreach (string flag in switches)
            shared.Append($"#define {flag}\n");
        shared.Append($"uniform vec4 {BUFFER}[{RowCount}];\n");
        for (int i = 0; i < matrices.Count; i++)
            shared.Append($"#define {matrices[i]} mat4({BUFFER}[{i * 4}],{BUFFER}[{i * 4 + 1}],{BUFFER}[{i * 4 + 2}],{BUFFER}[{i * 4 + 3}])\n");
        for (int i = 0; i < vectors.Count; i++)
            shared.Append($"#define {vectors[i]} {BUFFER}[{matrices.Count * 4 + i}]\n");

        Vertex = shared + TO_SCREEN + Gathered().Replace(vertex, "");
        Fragment = shared + Gathered().Replace(fragment, "");
    }

    public const string BUFFER = "Values";

    public string Vertex { get; }
    public string Fragment { get; }

    /// <summary>In the order in which they lie in the array: a matrix takes four rows, a vector one.</summary>
    public IReadOnlyList<string> Matrices => matrices;
    public IReadOnlyList<string> Vectors => vectors;
    public IReadOnlyList<string> Textures => textures;
    public IReadOnlyList<string> Attributes => attributes;

    /// <summary>An array can't be empty, so one row is there even for a shader without any.</summary>
    public int RowCount => Math.Max(1, matrices.Count * 4 + vectors.Count);

    private static string Read(string file)
    {
        using Stream stream = typeof(ShaderSource).Assembly.GetManifestResourceStream("Shaders." + file)
            ?? throw new FileNotFoundException("There is no such shader.", file);
        using StreamReader reader = new(stream);
        return Include().Replace(reader.ReadToEnd().ReplaceLineEndings("\n"), match => Read(match.Groups[1].Value));
    }

    private void Find(string code)
    {
        foreach (Match match in Declaration().Matches(code))
        {
            List<string> kind = (match.Groups[1].Value, match.Groups[2].Value) switch
            {
                ("attribute", _) => attributes,
                (_, "mat4") => matrices,
                (_, "sampler2D") => textures,
                _ => vectors,
            };
            foreach (string name in match.Groups[3].Value.Split(',', StringSplitOptions.TrimEntries))
                if (!kind.Contains(name))
                    kind.Add(name);
        }
    }

    [GeneratedRegex("""^#include "([^"]+)"$""", RegexOptions.Multiline)]
    private static partial Regex Include();

    [GeneratedRegex(@"^(attribute|uniform) (\w+) ([\w, ]+);", RegexOptions.Multiline)]
    private static partial Regex Declaration();

    [GeneratedRegex(@"^uniform (mat4|vec4) [\w, ]+;", RegexOptions.Multiline)]
    private static partial Regex Gathered();
}
