namespace Kestrane.Engine.Tests;

public class ShoreOutlineShould
{
    private readonly Mesh cone = new Mesh().Lathe(64, (2f, 0f, Color.Red), (0f, 2f, Color.Red));
    private readonly ShoreOutline outline = new();

    [Theory]
    [InlineData(0.5f, 1.5f)]
    [InlineData(1.5f, 0.5f)]
    public void FollowTheEdgeWhereTheWaterCutsAMesh(float level, float radius)
    {
        Vector2 middle = new(7f, -3f);
        Assert.True(outline.Cut(cone, Matrix4x4.CreateTranslation(middle.X, 0f, middle.Y), level));

        Assert.Equal(0f, Vector2.Distance(middle, outline.Middle), 0.05f);
        Assert.NotEmpty(outline.Sides);
        foreach (Vector2 corner in outline.Corners)
            Assert.Equal(radius, Vector2.Distance(middle, corner), 0.05f);
    }

    /// <summary>Enclosed water is, for example, a harbour, or a pond with its banks.</summary>
    [Fact]
    public void LeaveOutWaterThatTheMeshEncloses()
    {
        Mesh harbour = new();
        foreach (float side in (float[])[-1f, 1f])
            harbour.Add(new Mesh().Box(new Vector3(12f, 1f, 1f), 0f, Color.Red), new Vector3(0f, 0f, side * 5f));
        outline.Cut(harbour, Matrix4x4.Identity, 0f);

        Assert.All(outline.Sides, side => Assert.InRange(MathF.Abs((side.Start.Y + side.End.Y) / 2f), 4.4f, 5.6f));
    }

    [Fact]
    public void EndWhenTheMeshLeavesTheWater()
    {
        outline.Cut(cone, Matrix4x4.Identity, 1f);
        Assert.False(outline.Cut(cone, Matrix4x4.Identity, 1f), "The outline should stay while the mesh doesn't move.");
        Assert.True(outline.Cut(cone, Matrix4x4.CreateTranslation(0f, 5f, 0f), 1f),
            "The outline should change when the mesh leaves the water.");
        Assert.False(outline.Exists);
    }
}
