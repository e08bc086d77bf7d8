namespace Kestrane.Engine.Tests;

public class ShoreOutlineShould
{
    private readonly Mesh cone = new Mesh().Lathe(64, (2f, 0f, Color.Red), (0f, 2f, Color.Red));
    private readonly ShoreOutline outline = new();

    [Theory]
    [InlineData(0.5f, 1.5f)]
    [InlineData(1.5f, 0.5f)]
    public void FollowTheFormWhereTheWaterCutsIt(float level, float radius)
    {
        Assert.True(outline.Cut(cone, Matrix4x4.CreateTranslation(7f, 0f, -3f), level));

        Assert.True(outline.Exists);
        Assert.Equal(0f, Vector2.Distance(new(7f, -3f), outline.Middle), 0.02f);
        foreach (float reach in outline.Reach)
            Assert.Equal(radius, reach, 0.05f);
    }

    [Fact]
    public void RunStraightAlongLongSides()
    {
        outline.Cut(new Mesh().Box(new Vector3(12f, 1f, 4f), 0f, Color.Red), Matrix4x4.Identity, 0f);

        for (int i = 0; i < ShoreOutline.DIRECTIONS; i++)
        {
            (float sin, float cos) = MathF.SinCos(i * MathF.Tau / ShoreOutline.DIRECTIONS);
            Assert.InRange(MathF.Abs(cos * outline.Reach[i]), 0f, 6.2f);
            Assert.InRange(MathF.Abs(sin * outline.Reach[i]), 0f, 2.2f);
        }
    }

    [Fact]
    public void EndWhenTheFormLeavesTheWater()
    {
        outline.Cut(cone, Matrix4x4.Identity, 1f);
        Assert.False(outline.Cut(cone, Matrix4x4.Identity, 1f), "nothing has changed");
        Assert.True(outline.Cut(cone, Matrix4x4.CreateTranslation(0f, 5f, 0f), 1f), "it has left");
        Assert.False(outline.Exists);
    }
}
