namespace Kestrane.Ombrix;

internal static class TownThemes
{
    private static readonly Color brick = new(206, 106, 78), lightBrick = new(232, 146, 108), plaster = new(246, 228, 200);

    public static Theme Harbour()
    {
        Mesh buoy = new Mesh().Lathe(14, (0.2f, -0.3f, Paint.Red), (0.3f, 0f, Paint.Red),
            (0.26f, 0.16f, Paint.White), (0.1f, 0.5f, Paint.Red), (0f, 0.52f, Paint.White));
        Mesh lighthouse = Quay(1).Add(Solids.Drum(0.4f, 0.5f, Paint.White, 0.36f), new(0f, 0.5f, 0f))
            .Add(Solids.Drum(0.36f, 0.5f, Paint.Red, 0.3f), new(0f, 1f, 0f)).Add(Solids.Drum(0.3f, 0.4f, Paint.White, 0.27f), new(0f, 1.5f, 0f))
            .Add(Solids.Drum(0.2f, 0.24f, Paint.Light), new(0f, 1.9f, 0f)).Add(Houses.Spire(0.24f, 0.4f, Paint.Red), new(0f, 2.14f, 0f));
        return new Theme
        {
            Pillar = Pillars.Barrel(Paint.Wood, Paint.Blue).Add(Pillars.Top(Paint.Navy, Paint.PaleWood, Paint.White, Paint.Red), default),
            Islands = [Village(Quay(0), Paint.White, Paint.Blue), lighthouse, Village(Quay(4), Paint.Cream, Paint.Teal)],
            Rocks = [buoy, Plants.Rock(0.8f, Paint.Grey)],
            Sea = new Color(18, 104, 190),
            Shallows = new Color(60, 196, 216),
        };
    }

    public static Theme OldTown() => new()
    {
        Pillar = Bricks().Add(Pillars.Top(Paint.Red, plaster, Paint.White, Paint.Blue), default),
        Islands = [Village(Quay(0), plaster, Paint.Red), Village(Quay(2), Paint.Yellow.Lighter(), brick),
            Village(Quay(5), Paint.Pink.Lighter(), Paint.Red)],
        Rocks = [Plants.Rock(0.7f), Swan()],
        Sky = new Color(84, 164, 226),
        Haze = new Color(255, 236, 210),
        Sun = new Color(255, 232, 190),
    };

    public static Theme Railway()
    {
        Mesh Rails(int seed) => Quay(seed).Add(Solids.Hoop(0.9f, 0.03f, Paint.Slate, 24), new(0f, 0.56f, -0.9f), new(90f, 0f, 0f))
            .Add(Solids.Block(0.36f, 0.4f, 0.8f, Paint.Red), new(0.9f, 0.56f, 0f))
            .Add(Forms.Pole(0.07f, 0.3f, Paint.Ink), new(0.9f, 0.96f, 0.24f)).Scatter(Plants.Tree(height: 0.8f), 3, 0.6f, _ => 0.52f, seed);
        return new Theme
        {
            Pillar = Bricks().Around(Forms.Pole(0.06f, 2f, Paint.Slate), 6, 0.8f, -2.3f)
                .Add(Pillars.Top(Paint.Slate, Paint.Stone, Paint.White, Paint.Red), default),
            Islands = [Rails(0), Village(Quay(3), plaster, Paint.Slate), Rails(5)],
            Rocks = [Plants.Rock(0.8f, Paint.Slate.Lighter())],
            Sea = new Color(28, 116, 160),
            Sky = new Color(120, 174, 204),
            Haze = new Color(232, 236, 230),
        };
    }

    public static Theme Castle()
    {
        Mesh corbel = new Mesh().Box(new(0.2f, 0.16f, 0.16f), 0f, Paint.Stone);
        Mesh keep = Quay(1).Add(Houses.Tower(0.36f, 1.1f, Paint.Stone, Paint.Purple), new(-0.5f, 0.45f, 0.3f))
            .Add(Houses.Tower(0.3f, 0.8f, Paint.Stone, Paint.Blue), new(0.5f, 0.45f, -0.1f))
            .Add(Solids.Block(0.9f, 0.6f, 0.3f, Paint.Stone), new(0f, 0.5f, 0.1f));
        return new Theme
        {
            Pillar = Pillars.Drum(Paint.Slate, Paint.Grey, Paint.Grey.Lighter(), 16).Around(corbel, 14, 0.82f, -0.34f)
                .Add(Pillars.Top(Paint.Grey, Paint.Purple.Lighter(0.5f), Paint.White, Paint.Gold), default),
            Islands = [keep, Quay(0).Scatter(Plants.Tree(height: 0.9f), 6, 1.1f, _ => 0.5f),
                Quay(4).Add(Houses.Tower(0.4f, 1.3f, Paint.Stone, Paint.Red), new(0f, 0.45f, 0f))],
            Rocks = [Plants.Rock(0.9f, Paint.Grey), Swan()],
            Sea = new Color(30, 104, 176),
            Shallows = new Color(96, 206, 200),
            Sky = new Color(110, 134, 226),
            Haze = new Color(240, 222, 250),
        };
    }

    private static Mesh Bricks()
    {
        var outline = new List<(float, float, Color)> { (0.84f, -2.5f, brick.Darker()), (0.84f, -1.62f, brick.Darker()) };
        for (int row = 0; row < 7; row++)
        {
            float low = -1.58f + row * 0.2f;
            Color color = row % 2 == 0 ? brick : lightBrick;
            outline.AddRange([(0.75f, low, color), (0.75f, low + 0.17f, color), (0.72f, low + 0.185f, plaster)]);
        }

        return new Mesh().Lathe(24, [.. outline]);
    }

    private static Mesh Quay(int seed) => Forms.Ground(1.6f, 0.52f, Paint.Stone, Paint.Grass.Darker(), Paint.Grass, seed);

    private static Mesh Village(Mesh ground, Color wall, Color roof)
    {
        Mesh house = Houses.House(0.6f, 0.46f, 0.5f, wall, roof, 0.34f, bevel: 0f);
        return ground.Add(house, new(-0.6f, 0.44f, 0.3f), new(0f, 20f, 0f)).Add(house, new(0.4f, 0.46f, 0.5f), new(0f, -40f, 0f), 1.2f)
            .Add(house, new(0.3f, 0.44f, -0.6f), new(0f, 80f, 0f), 0.9f).Scatter(Plants.Tree(height: 0.7f), 4, 1.5f, _ => 0.36f, 3);
    }

    private static Mesh Swan() => Forms.Ball(0.2f, 0.24f, Paint.White, segments: 10)
        .Add(Forms.Pole(0.035f, 0.26f, Paint.White), new(0.16f, 0.14f, 0f))
        .Add(Forms.Ball(0.06f, 0.1f, Paint.White, segments: 8), new(0.17f, 0.38f, 0f))
        .Add(Forms.Ball(0.025f, 0.04f, Paint.Orange, segments: 6), new(0.24f, 0.4f, 0f));
}
