namespace Kestrane.Engine.Tests;

public class DistanceFieldShould
{
    [Fact]
    public void MeasureTheDistanceToTheEdgeWithinHalfAPixel()
    {
        const int SIZE = 40;
        const float RADIUS = 12.3f;
        byte[] disc = new byte[SIZE * SIZE];
        for (int i = 0; i < disc.Length; i++)
            disc[i] = (byte)(Math.Clamp(RADIUS + 0.5f - FromMiddle(i % SIZE + 0.5f, i / SIZE + 0.5f), 0f, 1f) * 255f);

        DistanceField field = new(new LetterShape(disc, SIZE, SIZE, 0, 0), margin: 6);

        for (float x = 0.5f; x < SIZE; x += 1.7f)
            for (float y = 0.5f; y < SIZE; y += 1.3f)
            {
                float expected = FromMiddle(x, y) - RADIUS;
                if (MathF.Abs(expected) < 8f)
                    Assert.Equal(expected, field.At(x + 6f, y + 6f), 0.5f);
            }

        static float FromMiddle(float x, float y) => Vector2.Distance(new(x, y), new(SIZE / 2f));
    }
}
