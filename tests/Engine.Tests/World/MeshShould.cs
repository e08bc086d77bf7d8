namespace Kestrane.Engine.Tests;

public class MeshShould
{
    public static TheoryData<string> Forms => [.. forms.Keys];

    private static readonly Dictionary<string, Mesh> forms = new()
    {
        ["cone"] = new Mesh().Lathe(16, (0f, 0f, Color.Red), (1f, 0f, Color.Red), (0f, 2f, Color.Red)),
        ["box"] = new Mesh().Box(new(1f, 2f, 3f), 0.2f, Color.Red),
        ["sharp box"] = new Mesh().Box(new(1f, 2f, 3f), 0f, Color.Red),
        ["ball"] = new Mesh().Capsule(1f, 0f, Color.Red),
        ["capsule"] = new Mesh().Capsule(0.5f, 1f, Color.Red),
        ["pyramid"] = new Mesh().Prism(2f, Color.Red, [new(-1f, -1f), new(1f, -1f), new(0f, 1f)], top: 0f),
        ["gear"] = new Mesh().Prism(1f, Color.Red, [new(0f, 1f), new(0.4f, 0.4f), new(1f, 0f), new(0f, -0.8f), new(-1f, 0f)], bevel: 0.1f),
        ["moved box"] = new Mesh().Add(new Mesh().Box(new(1f), 0.1f, Color.Red), new(0.1f, 0.2f, 0f), new(20f, 40f, 60f), scale: 2f),

        // More vertices than 16 bits can count.
        ["256 balls"] = Enumerable.Range(0, 8).Aggregate(new Mesh().Capsule(1f, 0f, Color.Red), (balls, _) => balls.Add(balls, default)),
    };

    /// <summary>The graphics card leaves out triangles that it sees from behind, so a turned triangle would be a hole.</summary>
    [Theory]
    [MemberData(nameof(Forms))]
    public void ShowItsOutsideOnly(string form)
    {
        Mesh mesh = forms[form];
        Vector3 middle = (mesh.Min + mesh.Max) / 2f;
        for (int i = 0; i < mesh.Indices.Count; i += 3)
        {
            MeshVertex a = mesh.Vertices[mesh.Indices[i]], b = mesh.Vertices[mesh.Indices[i + 1]], c = mesh.Vertices[mesh.Indices[i + 2]];
            Vector3 outwards = Vector3.Cross(b.Position - a.Position, c.Position - a.Position);
            Assert.True(Vector3.Dot(outwards, a.Position + b.Position + c.Position - 3f * middle) > 0f,
                $"Triangle {i / 3} should face outwards.");
            Assert.True(Vector3.Dot(outwards, a.Normal + b.Normal + c.Normal) > 0f, $"The normals of triangle {i / 3} should point outwards.");
        }
    }

    [Theory]
    [InlineData("box", 1f, 2f, 3f)]
    [InlineData("sharp box", 1f, 2f, 3f)]
    [InlineData("ball", 2f, 2f, 2f)]
    [InlineData("capsule", 1f, 2f, 1f)]
    public void HaveTheSizeThatWasAskedFor(string form, float width, float height, float depth)
    {
        Vector3 size = forms[form].Max - forms[form].Min;
        Assert.Equal(width, size.X, 0.01f);
        Assert.Equal(height, size.Y, 0.01f);
        Assert.Equal(depth, size.Z, 0.01f);
    }
}
