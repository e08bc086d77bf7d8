namespace Kestrane.Ombrix;

/// <summary>Themes that don't exist in reality.</summary>
internal static class PlayThemes
{
    public static Theme Fairground()
    {
        Mesh bulb = Forms.Ball(0.07f, 0.13f, Paint.Yellow, Paint.Light, 8);
        Mesh Tent(Color color) => Solids.Drum(0.7f, 0.6f, color, segments: 12)
            .Add(new Mesh().Lathe(12, (0.82f, 0f, Paint.White), (0.3f, 0.5f, color), (0f, 0.8f, Paint.White)), new(0f, 0.58f, 0f))
            .Add(Houses.Flag(0.4f, Paint.Yellow), new(0f, 1.34f, 0f));
        Mesh wheel = Ground(2).Add(Solids.Hoop(0.8f, 0.05f, Paint.Red, 20), new(0f, 0.6f, 0f))
            .Around(Forms.Ball(0.12f, 0.2f, Paint.Blue, segments: 8), 1, 0f, 2.1f)
            .Add(Solids.Rail(0.04f, Paint.White, new(-0.5f, 0.4f, 0.1f), new(0f, 1.4f, 0.1f), new(0.5f, 0.4f, 0.1f)), default);
        return new Theme
        {
            Pillar = Pillars.Posts(16, 0.15f, Paint.Red, Paint.White).Add(Pillars.Top(Paint.Blue, Paint.Cream, Paint.Red, Paint.Yellow), default)
                .Around(bulb, 14, 0.86f, -0.2f),
            Islands = [Ground(0).Add(Tent(Paint.Red), new(0f, 0.45f, 0f)), wheel, Ground(4).Add(Tent(Paint.Blue), new(0f, 0.45f, 0f))],
            Rocks = [Balloons(), Plants.Rock(0.6f)],
            Sea = new Color(30, 120, 220),
            Shallows = new Color(88, 214, 230),
            Sky = new Color(92, 146, 246),
            Haze = new Color(255, 222, 240),
        };
    }

    public static Theme Candy()
    {
        Color cream = new(255, 240, 246), pink = new(255, 140, 186), mint = new(140, 232, 200), cake = new(214, 150, 96);
        Mesh lolly = Forms.Pole(0.03f, 0.8f, Paint.White).Add(Forms.Ball(0.26f, 0.5f, pink, Paint.White, 12), new(0f, 0.7f, 0f));
        Mesh Island(int seed) => Forms.Ground(1.7f, 0.66f, new Color(255, 226, 190), pink, cream, seed)
            .Scatter(lolly, 5, 1.2f, away => 0.6f - 0.14f * away, seed)
            .Scatter(Forms.Ball(0.16f, 0.2f, mint, segments: 10), 5, 1.4f, away => 0.56f - 0.14f * away, seed + 2);
        return new Theme
        {
            Pillar = Pillars.Drum(cake.Darker(), cake, cake.Lighter(0.2f)).Add(Pillars.Top(pink, cream, pink, Paint.Red), default)
                .Drips(pink, pink.Lighter(), 9, 0.5f)
                .Around(Forms.Ball(0.07f, 0.1f, mint, segments: 8), 9, 0.8f, -0.1f, start: 0.5f),
            Islands = [Island(0), Island(2), Island(5)],
            Rocks = [Forms.Ball(0.4f, 0.5f, mint, Paint.White, 12), Solids.Hoop(0.3f, 0.12f, cake, 16)],
            Sea = new Color(76, 128, 230),
            Shallows = new Color(136, 208, 250),
            Sky = new Color(250, 156, 206),
            Haze = new Color(255, 236, 230),
            Shade = new Color(200, 180, 236),
        };
    }

    public static Theme Volcano()
    {
        Color basalt = new(92, 82, 98), ember = new(255, 146, 44);
        Mesh mountain = Forms.Ground(1.7f, 0.5f, Paint.Ash.Darker(), Paint.Ash, basalt, 1)
            .Add(
                new Mesh().Lathe(12, (1.2f, 0f, Paint.Ash), (0.7f, 0.8f, basalt), (0.36f, 1.5f, basalt.Lighter()),
                    (0.3f, 1.52f, Paint.Lava), (0f, 1.4f, Paint.Yellow)),
                new(0f, 0.3f, 0f));
        Mesh Island(int seed) => Forms.Ground(1.7f, 0.6f, Paint.Ash.Darker(), Paint.Ash, basalt.Lighter(0.15f), seed)
            .Scatter(Plants.Rock(0.5f, basalt), 5, 1.2f, _ => 0.4f, seed)
            .Scatter(Plants.Palm(1f), 2, 0.9f, _ => 0.46f, seed + 1);
        return new Theme
        {
            Pillar = Pillars.Posts(12, 0.2f, basalt, basalt.Lighter(0.15f)).Add(Forms.Pole(0.7f, 2f, Paint.Lava), new(0f, -2.3f, 0f))
                .Add(Pillars.Top(basalt, basalt.Lighter(0.35f), ember, Paint.Yellow), default).Drips(Paint.Lava, ember, 7, 0.34f),
            Islands = [mountain, Island(0), Island(3)],
            Rocks = [Plants.Rock(0.9f, basalt), Plants.Rock(0.6f, basalt)],
            Sea = new Color(22, 72, 112),
            Shallows = new Color(52, 160, 164),
            Sky = new Color(150, 62, 70),
            Haze = new Color(255, 170, 110),
            Sun = new Color(255, 210, 160),
            Shade = new Color(160, 130, 170),
        };
    }

    private static Mesh Ground(int seed) => Forms.Ground(1.6f, 0.52f, Paint.Sand, Paint.Grass.Darker(), Paint.Grass, seed);

    private static Mesh Balloons() => Forms.Pole(0.012f, 0.9f, Paint.White).Add(Forms.Ball(0.2f, 0.44f, Paint.Red, segments: 10), new(0f, 0.85f, 0f))
        .Add(Forms.Pole(0.012f, 0.7f, Paint.White), default, new(0f, 0f, 20f))
        .Add(Forms.Ball(0.18f, 0.4f, Paint.Yellow, segments: 10), new(-0.26f, 0.62f, 0f));
}
