namespace Kestrane.Ombrix;

/// <summary>Grass, flowers and round trees.</summary>
internal static class MeadowTheme
{
    private static readonly Color grass = new(112, 200, 60), lightGrass = new(166, 232, 92), darkGrass = new(74, 164, 62);
    private static readonly Color stone = new(206, 190, 168), lightStone = new(238, 226, 202), darkStone = new(158, 138, 122);
    private static readonly Color sand = new(250, 226, 170), bark = new(140, 92, 58);
    private static readonly Color leaf = new(60, 168, 82), lightLeaf = new(132, 214, 92);
    private static readonly Color petal = new(255, 128, 168), white = new(255, 250, 240), gold = new(255, 204, 64);

    public static Theme Create()
    {
        Mesh tree = Forms.Pole(0.09f, 0.5f, bark, 0.06f)
            .Add(Forms.Ball(0.44f, 0.72f, leaf, lightLeaf), new(0f, 0.34f, 0f))
            .Add(Forms.Ball(0.30f, 0.48f, leaf, lightLeaf), new(0.24f, 0.3f, 0.12f))
            .Add(Forms.Ball(0.26f, 0.42f, leaf, lightLeaf), new(-0.22f, 0.34f, -0.12f));

        return new Theme
        {
            Pillar = Pillar(),
            Islands = [Island(tree, 5, 0), Island(tree, 3, 2), Island(tree, 7, 4)],
            Rocks = [Rock(), Lilies()],
        };
    }

    private static Mesh Island(Mesh tree, int trees, int seed)
    {
        float HeightAt(float away) => 0.62f - 0.14f * away;
        return Forms.Ground(1.7f, 0.66f, sand, grass, lightGrass, seed)
            .Scatter(tree, trees, 1.25f, HeightAt, seed)
            .Scatter(Flower(petal), 7, 1.4f, HeightAt, seed + 3)
            .Scatter(Flower(white), 6, 1.3f, HeightAt, seed + 5);
    }

    private static Mesh Flower(Color color) => Forms.Pole(0.012f, 0.12f, darkGrass)
        .Add(Forms.Ball(0.065f, 0.05f, color, segments: 7), new(0f, 0.1f, 0f))
        .Add(Forms.Ball(0.028f, 0.04f, gold, segments: 6), new(0f, 0.13f, 0f));

    private static Mesh Rock() => Forms.Ball(0.34f, 0.5f, darkStone, lightStone, 8)
        .Add(Forms.Ball(0.22f, 0.34f, darkStone, lightStone, 7), new(0.36f, -0.05f, 0.1f));

    private static Mesh Lilies() => new Mesh()
        .Lathe(16, (0.42f, -0.02f, darkGrass), (0.42f, 0.03f, lightGrass), (0.36f, 0.02f, grass), (0f, 0.02f, grass))
        .Add(Forms.Ball(0.1f, 0.12f, petal, white, 8), new(0.1f, 0.02f, 0.05f))
        .Add(new Mesh().Lathe(14, (0.26f, -0.02f, darkGrass), (0.26f, 0.03f, lightGrass), (0f, 0.02f, grass)), new(0.62f, 0f, -0.2f));

    private static Mesh Pillar()
    {
        Mesh drop = Forms.Ball(0.13f, 0.3f, grass, lightGrass, 8);
        return new Mesh()
            .Lathe(
                28, (0.80f, -2.6f, darkStone), (0.78f, -1.62f, darkStone), (0.76f, -1.58f, stone), (0.75f, -1.12f, stone), (0.72f, -1.09f, darkStone),
                (0.75f, -1.06f, stone), (0.74f, -0.62f, lightStone), (0.71f, -0.59f, stone), (0.74f, -0.56f, lightStone), (0.74f, -0.2f, lightStone))
            .Lathe(
                32, (0.70f, -0.26f, grass), (0.84f, -0.22f, grass), (0.88f, -0.12f, grass), (0.87f, -0.05f, lightGrass), (0.80f, 0f, lightGrass),
                (0.56f, 0f, lightGrass), (0.55f, 0.004f, white), (0.46f, 0.004f, white), (0.45f, 0f, lightGrass), (0.21f, 0f, lightGrass),
                (0.2f, 0.006f, gold), (0f, 0.008f, gold))
            .Around(drop, 11, 0.79f, -0.36f);
    }
}
