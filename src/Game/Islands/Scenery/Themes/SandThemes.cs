namespace Kestrane.Ombrix;

internal static class SandThemes
{
    private static readonly Color rope = new(250, 228, 178);

    public static Theme Beach() => new()
    {
        Pillar = Pillars.Posts(14, 0.17f, Paint.Wood, Paint.PaleWood, rope)
            .Add(Pillars.Top(Paint.DarkWood, Paint.Sand, Paint.White, Paint.Red), default),
        Islands = [PalmIsland(3, 0), PalmIsland(4, 2), PalmIsland(2, 5).Add(Parasol(), new(-0.4f, 0.35f, -0.7f))],
        Rocks = [Plants.Rock(0.6f, new Color(232, 208, 176)), Ring()],
        Sea = new Color(20, 140, 220),
        Shallows = new Color(92, 234, 214),
        Sky = new Color(40, 160, 240),
        Haze = new Color(206, 240, 255),
        Sun = new Color(255, 242, 206),
    };

    public static Theme Desert()
    {
        Color rock = new(226, 150, 88), sand = new(250, 212, 136);
        Mesh Island(int seed) => Forms.Ground(1.7f, 0.8f, sand, rock.Lighter(), sand, seed)
            .Scatter(Plants.Cactus(0.9f), 4, 1.2f, away => 0.72f - 0.2f * away, seed)
            .Scatter(Plants.Rock(0.3f, rock), 4, 1.4f, away => 0.66f - 0.2f * away, seed + 1);
        Mesh pyramid = Forms.Ground(1.7f, 0.5f, sand, rock.Lighter(), sand, 3)
            .Add(new Mesh().Lathe(4, (1.15f, 0f, rock), (0f, 1.5f, sand)), new(0f, 0.35f, 0f), new(0f, 20f, 0f));
        return new Theme
        {
            Pillar = Pillars.Drum(rock.Darker(), rock, rock.Lighter(), 10)
                .Around(new Mesh().Box(new(0.2f, 0.2f, 0.06f), 0f, Paint.Teal), 10, 0.74f, -0.4f, start: 0.5f)
                .Add(Pillars.Top(rock.Lighter(), sand, Paint.White, Paint.Teal), default),
            Islands = [Island(0), pyramid, Island(2)],
            Rocks = [Plants.Rock(0.8f, rock), Plants.Rock(0.6f, sand)],
            Sea = new Color(24, 140, 190),
            Shallows = new Color(104, 222, 200),
            Sky = new Color(250, 178, 92),
            Haze = new Color(255, 232, 190),
            Sun = new Color(255, 226, 176),
        };
    }

    public static Theme Savanna()
    {
        Color earth = new(204, 122, 70), grass = new(222, 190, 84);
        Mesh acacia = Forms.Pole(0.07f, 1f, Paint.DarkWood, 0.04f)
            .Add(Forms.Ball(0.62f, 0.24f, Paint.Leaf, new Color(150, 186, 70), 12), new(0f, 0.9f, 0f))
            .Add(Forms.Ball(0.4f, 0.18f, Paint.Leaf, new Color(150, 186, 70), 12), new(0.3f, 1.06f, 0.1f));
        Mesh Island(int seed) => Forms.Ground(1.7f, 0.6f, Paint.Sand, earth, grass, seed).Scatter(acacia, 3, 1.1f, away => 0.56f - 0.12f * away, seed)
            .Scatter(Plants.Rock(0.4f, earth), 3, 1.4f, away => 0.54f - 0.12f * away, seed + 1);
        return new Theme
        {
            Pillar = Pillars.Drum(earth.Darker(), earth, earth.Lighter(), 9)
                .Add(Pillars.Top(grass.Darker(0.15f), grass, Paint.White, Paint.Red), default).Drips(grass.Darker(0.15f), grass, 13, 0.22f),
            Islands = [Island(0), Island(2), Island(5)],
            Rocks = [Plants.Rock(0.8f, earth)],
            Sea = new Color(24, 124, 170),
            Shallows = new Color(100, 206, 180),
            Sky = new Color(246, 140, 80),
            Haze = new Color(255, 222, 160),
            Sun = new Color(255, 214, 160),
        };
    }

    public static Theme Reef()
    {
        Color coral = new(255, 116, 132), violet = new(182, 112, 230);
        Mesh Branch(Color color) => Forms.Pole(0.07f, 0.7f, color, 0.05f)
            .Add(Forms.Ball(0.08f, 0.12f, color.Lighter(), segments: 8), new(0f, 0.64f, 0f))
            .Add(Forms.Pole(0.05f, 0.4f, color), new(0f, 0.3f, 0f), new(0f, 0f, 48f))
            .Add(Forms.Pole(0.05f, 0.36f, color), new(0f, 0.2f, 0f), new(0f, 0f, -52f));
        Mesh Island(int seed) => Forms.Ground(1.6f, 0.4f, Paint.Sand, Paint.Sand, Paint.Sand.Lighter(), seed)
            .Scatter(Branch(coral), 5, 1.3f, away => 0.36f - 0.1f * away, seed)
            .Scatter(Branch(violet), 4, 1.2f, away => 0.36f - 0.1f * away, seed + 2)
            .Scatter(Branch(Paint.Orange), 3, 1.4f, away => 0.36f - 0.1f * away, seed + 4);
        return new Theme
        {
            Pillar = Pillars.Posts(12, 0.2f, coral, coral.Lighter()).Around(Forms.Ball(0.16f, 0.3f, violet, violet.Lighter(), 8), 9, 0.72f, -1.75f)
                .Add(Pillars.Top(Paint.Orange, Paint.Cream, Paint.White, coral), default).Drips(Paint.Orange, Paint.Yellow, 9, 0.2f),
            Islands = [Island(0), Island(2), PalmIsland(2, 4)],
            Rocks = [Branch(coral), Branch(violet), Plants.Rock(0.6f, violet.Lighter())],
            Sea = new Color(10, 120, 210),
            Shallows = new Color(80, 242, 232),
            Sky = new Color(30, 140, 236),
            Haze = new Color(180, 240, 255),
        };
    }

    public static Theme Pirates()
    {
        Color wood = new(150, 92, 62);
        Mesh wreck = PalmIsland(2, 3).Add(Forms.Pole(0.05f, 1.5f, Paint.DarkWood), new(-0.5f, 0.3f, -0.3f), new(0f, 0f, 14f))
            .Add(Solids.Block(0.8f, 0.5f, 0.04f, Paint.Cream), new(-0.72f, 0.95f, -0.3f), new(0f, 0f, 14f))
            .Add(Solids.Block(0.4f, 0.3f, 0.28f, Paint.Gold), new(0.4f, 0.36f, -0.9f));
        return new Theme
        {
            Pillar = Pillars.Barrel(wood, Paint.Slate).Add(Pillars.Top(Paint.DarkWood, Paint.PaleWood, Paint.Ink, Paint.Red), default),
            Islands = [PalmIsland(3, 0), wreck, PalmIsland(4, 6)],
            Rocks = [Plants.Rock(0.8f, Paint.Slate), new Mesh().Add(Pillars.Barrel(wood, Paint.Slate), new(0f, 0.7f, 0f), scale: 0.4f)],
            Sea = new Color(16, 74, 140),
            Shallows = new Color(38, 172, 186),
            Sky = new Color(84, 72, 150),
            Haze = new Color(250, 172, 140),
            Sun = new Color(255, 206, 160),
            Shade = new Color(136, 140, 210),
        };
    }

    private static Mesh PalmIsland(int palms, int seed) =>
        Forms.Ground(1.6f, 0.46f, Paint.Sand, Paint.Sand, Paint.Sand.Lighter(), seed)
            .Scatter(Plants.Palm(1.4f), palms, 1f, away => 0.4f - 0.1f * away, seed)
            .Scatter(Plants.Bush(0.3f), 4, 1.2f, away => 0.38f - 0.1f * away, seed + 2);

    private static Mesh Parasol() => Forms.Pole(0.02f, 0.9f, Paint.White)
        .Add(new Mesh().Lathe(8, (0.5f, 0f, Paint.Red), (0.3f, 0.14f, Paint.White), (0f, 0.22f, Paint.Red)), new(0f, 0.75f, 0f));

    /// <summary>A swimming ring.</summary>
    private static Mesh Ring() => new Mesh().Lathe(
        16, (0.38f, 0f, Paint.Red), (0.38f, 0.1f, Paint.White), (0.29f, 0.17f, Paint.Red), (0.2f, 0.1f, Paint.White), (0.17f, 0f, Paint.White));
}
