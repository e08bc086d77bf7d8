namespace Kestrane.Ombrix;

internal static class GreenThemes
{
    private static readonly Color grass = new(112, 200, 60), lightGrass = new(166, 232, 92);
    private static readonly Color stone = new(206, 190, 168), lightStone = new(238, 226, 202), darkStone = new(158, 138, 122);

    public static Theme Meadow() => Countryside(grass, lightGrass, Plants.Tree(height: 1f), Blossom(Paint.Pink)) with
    {
        Rocks = [Plants.Rock(0.7f, stone), Lilies(Paint.Pink)],
    };

    public static Theme Orchard() => Countryside(grass, lightGrass, Plants.Tree(new Color(255, 150, 190), 1f), Blossom(Paint.White)) with
    {
        Rocks = [Plants.Rock(0.7f, stone), Lilies(Paint.White)],
        Sky = new Color(86, 160, 240),
        Haze = new Color(255, 226, 236),
        Shallows = new Color(120, 226, 214),
    };

    public static Theme Harvest()
    {
        Color straw = new(232, 190, 84);
        Mesh pumpkin = Forms.Ball(0.14f, 0.2f, new Color(236, 120, 30), Paint.Orange, 10)
            .Add(Forms.Pole(0.02f, 0.08f, Paint.Leaf), new(0f, 0.18f, 0f));
        return Countryside(new Color(206, 152, 52), straw, Plants.Tree(new Color(230, 104, 42), 1f), pumpkin) with
        {
            Rocks = [Plants.Rock(0.7f, stone), Lilies(Paint.Orange)],
            Sea = new Color(26, 112, 172),
            Shallows = new Color(74, 190, 180),
            Sky = new Color(240, 156, 92),
            Haze = new Color(255, 228, 186),
            Sun = new Color(255, 222, 170),
        };
    }

    /// <summary>The pillars are tree stumps, and the islands have mushrooms as high as houses.</summary>
    public static Theme Forest()
    {
        Color bark = new(134, 90, 60), wood = new(232, 190, 134), moss = new(86, 168, 74);
        Mesh root = Forms.Ball(0.26f, 0.7f, bark.Darker(), bark, 8);
        Mesh pillar = new Mesh()
            .Lathe(20, (0.92f, -2.5f, bark.Darker()), (0.84f, -1.6f, bark.Darker()), (0.74f, -1.0f, bark), (0.74f, -0.2f, bark))
            .Around(Forms.Pole(0.05f, 1.5f, bark.Darker(0.15f), 0.03f), 14, 0.73f, -1.7f).Around(root, 6, 0.74f, -2.1f)
            .Add(Pillars.Top(bark, wood, bark.Lighter(0.4f), Paint.Red), default).Drips(moss, moss.Lighter(), 7, 0.24f);

        float HeightAt(float away) => 0.62f - 0.14f * away;
        Mesh Island(int seed) => Forms.Ground(1.7f, 0.66f, new Color(206, 178, 124), moss.Darker(), moss, seed)
            .Scatter(Plants.Fir(1.5f), 5 + seed, 1.25f, HeightAt, seed).Scatter(Plants.Mushroom(0.5f, Paint.Red), 3, 1.4f, HeightAt, seed + 4);
        Mesh islet = Forms.Ball(0.6f, 0.4f, moss.Darker(), moss, 10).Add(Plants.Mushroom(0.55f, Paint.Orange), new(0.1f, 0.34f, 0f))
            .Add(Plants.Mushroom(0.3f, Paint.Orange), new(-0.28f, 0.3f, -0.12f));
        return new Theme
        {
            Pillar = pillar,
            Islands = [Island(0), Island(1), Island(3)],
            Rocks = [Plants.Rock(0.7f, new Color(150, 160, 150)), islet],
            Sea = new Color(18, 110, 150),
            Shallows = new Color(70, 196, 166),
            Sky = new Color(72, 160, 190),
            Haze = new Color(206, 236, 214),
        };
    }

    public static Theme Bamboo()
    {
        Color bamboo = new(126, 190, 72), joint = new(92, 152, 54), mat = new(238, 220, 160);
        Mesh cane = Forms.Pole(0.05f, 1.6f, bamboo).Add(Forms.Pole(0.06f, 0.05f, joint), new(0f, 0.5f, 0f))
            .Add(Forms.Pole(0.06f, 0.05f, joint), new(0f, 1f, 0f)).Add(Forms.Ball(0.2f, 0.22f, Paint.Leaf, bamboo, 8), new(0.05f, 1.45f, 0f))
            .Add(Forms.Ball(0.15f, 0.18f, Paint.Leaf, bamboo, 8), new(-0.1f, 1.2f, 0.05f));
        float HeightAt(float away) => 0.62f - 0.14f * away;
        Mesh Island(int seed) => Forms.Ground(1.7f, 0.66f, new Color(226, 214, 186), Paint.Leaf, grass, seed).Scatter(cane, 11, 1.3f, HeightAt, seed);
        Mesh pagoda = Island(5).Add(Houses.Walls(0.9f, 0.5f, 0.9f, Paint.Red), new(0f, 0.55f, 0f))
            .Add(Houses.Hip(0.9f, 0.3f, 0.9f, Paint.Navy, 0.4f), new(0f, 1.05f, 0f))
            .Add(Houses.Walls(0.5f, 0.36f, 0.5f, Paint.Red), new(0f, 1.4f, 0f)).Add(Houses.Hip(0.5f, 0.4f, 0.5f, Paint.Navy), new(0f, 1.76f, 0f));
        return new Theme
        {
            Pillar = Pillars.Posts(16, 0.15f, bamboo, bamboo.Lighter(0.2f), Paint.Red).Add(Pillars.Top(joint, mat, Paint.White, Paint.Red), default),
            Islands = [Island(0), Island(2), pagoda],
            Rocks = [Plants.Rock(0.7f), Lilies(Paint.Rose)],
            Sea = new Color(24, 134, 150),
            Shallows = new Color(126, 222, 186),
            Sky = new Color(122, 196, 214),
            Haze = new Color(236, 246, 222),
        };
    }

    private static Theme Countryside(Color low, Color high, Mesh tree, Mesh flower)
    {
        float HeightAt(float away) => 0.62f - 0.14f * away;
        Mesh Island(int trees, int seed) => Forms.Ground(1.7f, 0.66f, Paint.Sand, low, high, seed)
            .Scatter(tree, trees, 1.25f, HeightAt, seed).Scatter(flower, 9, 1.4f, HeightAt, seed + 3);
        Mesh farm = Island(3, 6).Add(Houses.House(0.9f, 0.5f, 0.7f, Paint.White, Paint.Red, 0.4f), new(0f, 0.55f, 0f), new(0f, 30f, 0f));
        return new Theme
        {
            Pillar = Pillars.Drum(darkStone, stone, lightStone).Add(Pillars.Top(low, high, Paint.White, Paint.Yellow), default).Drips(low, high),
            Islands = [Island(5, 0), farm, Island(7, 4)],
            Rocks = [],
        };
    }

    /// <summary>A flower with few triangles, for the distance.</summary>
    private static Mesh Blossom(Color petal) => new Mesh().Lathe(5, (0.09f, 0.06f, petal), (0f, 0.1f, Paint.Yellow));

    private static Mesh Lilies(Color petal) => new Mesh()
        .Lathe(16, (0.42f, -0.02f, Paint.Leaf), (0.42f, 0.03f, lightGrass), (0.36f, 0.02f, grass), (0f, 0.02f, grass))
        .Add(Forms.Ball(0.1f, 0.12f, petal, Paint.White, 8), new(0.1f, 0.02f, 0.05f))
        .Add(new Mesh().Lathe(14, (0.26f, -0.02f, Paint.Leaf), (0.26f, 0.03f, lightGrass), (0f, 0.02f, grass)), new(0.62f, 0f, -0.2f));
}
