namespace Kestrane.Ombrix;

/// <summary>Themes with snow, clouds or night.</summary>
internal static class ColdThemes
{
    public static Theme Winter()
    {
        Color ice = new(150, 214, 246), deepIce = new(92, 166, 226);
        Mesh icicle = new Mesh().Lathe(7, (0f, -0.42f, Paint.White), (0.07f, 0f, ice));
        Mesh Island(int seed) => Forms.Ground(1.7f, 0.66f, Paint.Ice, Paint.Ice.Lighter(), Paint.Snow, seed)
            .Scatter(Plants.Fir(1.4f, hasSnow: true), 5 + seed, 1.25f, away => 0.62f - 0.14f * away, seed);
        Mesh snowman = Island(2).Add(Forms.Ball(0.3f, 0.5f, Paint.Snow), new(0.2f, 0.5f, -0.9f))
            .Add(Forms.Ball(0.2f, 0.36f, Paint.Snow), new(0.2f, 0.94f, -0.9f)).Add(Solids.Drum(0.14f, 0.2f, Paint.Ink), new(0.2f, 1.26f, -0.9f));
        return new Theme
        {
            Pillar = Pillars.Drum(deepIce, ice, ice.Lighter(), 7).Around(icicle, 13, 0.8f, -0.2f)
                .Add(Pillars.Top(Paint.Snow, Paint.Snow, ice, Paint.Red), default).Drips(Paint.Snow, Paint.Snow, 9, 0.2f),
            Islands = [Island(0), snowman, Island(1)],
            Rocks = [Plants.Rock(1f, Paint.Ice), new Mesh().Lathe(7, (0.6f, -0.1f, ice), (0.56f, 0.12f, Paint.Snow), (0f, 0.14f, Paint.Snow))],
            Sea = new Color(26, 96, 178),
            Shallows = new Color(110, 206, 236),
            Sky = new Color(104, 168, 232),
            Haze = new Color(228, 240, 255),
            Sun = new Color(255, 240, 226),
            Shade = new Color(168, 192, 240),
        };
    }

    public static Theme Clouds()
    {
        Color white = new(255, 255, 255), pink = new(255, 214, 236), gold = new(255, 206, 96);
        Mesh puff = Forms.Ball(0.36f, 0.5f, pink, white, 12);
        Mesh Island(int seed) => new Mesh().Scatter(Forms.Ball(0.8f, 0.8f, pink, white, 14), 9, 1.5f, _ => -0.3f, seed)
            .Scatter(Plants.Tree(new Color(150, 220, 220), 0.9f), 2, 0.6f, _ => 0.4f, seed);
        return new Theme
        {
            Pillar = new Mesh().Around(puff, 9, 0.6f, -2.0f).Around(puff, 8, 0.56f, -1.6f, start: 0.5f)
                .Around(puff, 8, 0.5f, -1.2f).Around(puff, 8, 0.54f, -0.8f, start: 0.5f)
                .Add(Forms.Pole(0.6f, 2f, white), new(0f, -2.2f, 0f)).Add(Pillars.Top(gold, white, pink, gold), default),
            Islands = [Island(0), Island(3), Island(7)],
            Rocks = [new Mesh().Scatter(puff, 4, 0.6f, _ => -0.2f)],
            Sea = new Color(78, 142, 232),
            Shallows = new Color(158, 204, 255),
            Sky = new Color(92, 156, 244),
            Haze = new Color(255, 230, 240),
            Shade = new Color(190, 196, 246),
        };
    }

    public static Theme Stars()
    {
        Color rock = new(106, 84, 168), crystal = new(120, 232, 244);
        Mesh shard = new Mesh().Lathe(6, (0.12f, 0f, crystal.Darker()), (0.15f, 0.4f, crystal), (0f, 0.7f, Paint.White));
        Mesh Island(int seed) => Forms.Ground(1.7f, 0.6f, rock.Darker(), rock, rock.Lighter(), seed)
            .Scatter(shard, 8, 1.3f, away => 0.5f - 0.12f * away, seed);
        Mesh dome = Island(4).Add(Houses.Dome(0.6f, 0.56f, Paint.Glass), new(0f, 0.55f, 0f))
            .Add(Forms.Pole(0.03f, 0.5f, Paint.White), new(0f, 1.1f, 0f));
        return new Theme
        {
            Pillar = Pillars.Drum(rock.Darker(), rock, rock.Lighter(0.2f), 6).Around(shard, 6, 0.72f, -1.9f, 24f)
                .Add(Pillars.Top(rock.Lighter(), new Color(214, 204, 250), crystal, Paint.Yellow), default),
            Islands = [Island(0), dome, Island(2)],
            Rocks = [Plants.Rock(0.9f, rock), shard],
            Sea = new Color(34, 32, 104),
            Shallows = new Color(96, 92, 220),
            Sky = new Color(24, 20, 72),
            Haze = new Color(116, 92, 190),
            Sun = new Color(226, 220, 255),
            Shade = new Color(140, 130, 226),
        };
    }
}
