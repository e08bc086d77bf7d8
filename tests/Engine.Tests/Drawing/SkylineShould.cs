namespace Kestrane.Engine.Tests;

public class SkylineShould
{
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void NeverPlaceTwoThingsOnTheSameSpot(int seed)
    {
        const int SIZE = 256;
        Random random = new(seed);
        Skyline skyline = new(SIZE, SIZE);
        bool[,] taken = new bool[SIZE, SIZE];
        int area = 0;
        for (int i = 0; i < 2000; i++)
        {
            int width = random.Next(1, 40), height = random.Next(1, 40);
            if (!skyline.Place(width, height, out int left, out int top))
                continue;

            area += width * height;
            for (int y = top; y < top + height; y++)
                for (int x = left; x < left + width; x++)
                {
                    Assert.False(taken[x, y], $"Two things were placed at {x}, {y}.");
                    taken[x, y] = true;
                }
        }

        Assert.True(area > SIZE * SIZE * 0.85f, $"More than 85 % of the area should be used, but only {area * 100 / SIZE / SIZE} % are.");
    }
}
