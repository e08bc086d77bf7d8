namespace Kestrane.Engine.Tests;

public class QuadCutterShould
{
    private readonly QuadCutter cutter = new();

    private static readonly VisibleMask window = new() { Outer = -1, ToWorld = Matrix4x4.Identity, Min = Vector2.Zero, Size = new(10f) };
    private static readonly VisibleMask list =
        new() { Outer = 0, ToWorld = Matrix4x4.CreateTranslation(5f, 0f, 0f), Min = Vector2.Zero, Size = new(10f) };

    /// <summary>The inner mask is turned by 45 degrees about its corner in the middle of the outer one's lower side.</summary>
    private static readonly VisibleMask turned = new()
    {
        Outer = 0,
        ToWorld = Matrix4x4.CreateRotationZ(MathF.PI / 4f) * Matrix4x4.CreateTranslation(5f, 0f, 0f),
        Min = Vector2.Zero,
        Size = new(100f),
    };

    [Theory]
    [InlineData(2f, 2f, 4f, 4f, 0, 4f)]
    [InlineData(8f, 8f, 12f, 12f, 0, 4f)]
    [InlineData(20f, 0f, 30f, 10f, 0, 0f)]
    [InlineData(0f, 0f, 20f, 10f, 1, 50f)]
    [InlineData(0f, 0f, 20f, 20f, 2, 75f)]
    public void LeaveOnlyWhatAllMasksShow(float left, float bottom, float right, float top, int mask, float area)
    {
        cutter.SetMasks([window, list, turned]);
        QuadVertex[] quad = [Corner(left, bottom), Corner(left, top), Corner(right, top), Corner(right, bottom)];

        ReadOnlySpan<QuadVertex> rest = cutter.Cut(quad, mask);

        Assert.Equal(area, Area(rest), 0.01f);

        // Cutting must not move the picture on the remaining part.
        foreach (QuadVertex corner in rest)
            Assert.Equal(0f, Vector2.Distance(new(corner.Position.X, corner.Position.Y), corner.TexturePlace * 100f), 0.001f);
    }

    private static QuadVertex Corner(float x, float y) => new() { Position = new(x, y, 0f), TexturePlace = new Vector2(x, y) / 100f };

    private static float Area(ReadOnlySpan<QuadVertex> corners)
    {
        float sum = 0f;
        for (int i = 0; i < corners.Length; i++)
        {
            Vector3 a = corners[i].Position, b = corners[(i + 1) % corners.Length].Position;
            sum += (a.X * b.Y - b.X * a.Y) / 2f;
        }

        return MathF.Abs(sum);
    }
}
