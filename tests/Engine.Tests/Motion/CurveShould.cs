namespace Kestrane.Engine.Tests;

public class CurveShould
{
    public static TheoryData<string> Names =>
        ["Linear", "Smooth", "InSine", "InQuad", "OutQuad", "InOutCubic", "InQuint", "OutBack", "OutBounce"];

    [Theory]
    [MemberData(nameof(Names))]
    public void LeadFromZeroToOneWithoutAJump(string name)
    {
        var curve = (Curve)typeof(Curve).GetProperty(name)!.GetValue(null)!;

        Assert.Equal(0f, curve.At(-1f));
        Assert.Equal(0f, curve.At(0f));
        Assert.Equal(1f, curve.At(1f));
        Assert.Equal(1f, curve.At(2f));
        for (int i = 1; i <= 1000; i++)
            Assert.True(MathF.Abs(curve.At(i / 1000f) - curve.At((i - 1) / 1000f)) < 0.01f, $"{name} jumps at {i / 1000f}");
    }

    [Fact]
    public void GoThroughItsPointsAndNoFurther()
    {
        var curve = new Curve((0.2f, 0f), (0.5f, 1.2f), (0.7f, 1f), (0.9f, 1f), (1f, 0.5f));

        Assert.Equal([0f, 0f, 1.2f, 1f, 1f, 0.5f, 0.5f], new[] { 0f, 0.2f, 0.5f, 0.7f, 0.9f, 1f, 3f }.Select(curve.At));
        Assert.All(Enumerable.Range(0, 1000), i => Assert.InRange(curve.At(i / 1000f), 0f, 1.2f));
        Assert.All(Enumerable.Range(700, 200), i => Assert.Equal(1f, curve.At(i / 1000f), 0.0001f));
        Assert.Equal(0.25f, new Curve((0f, 1f), (1f, 0f)).At(0.75f));
    }
}
