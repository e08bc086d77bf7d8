namespace Kestrane.Ombrix;

[Asset("Islands/Volcano")]
internal sealed class VolcanoIsland() : IslandLayout(Plan)
{
    private static readonly Color basalt = new(112, 98, 112), ash = new(146, 130, 140);

    private static IslandPlan Plan() => new()
    {
        Ground = Land.Ground(basalt.Darker(), basalt, ash)
            .Add(Land.Path(Paint.Lava, new(0f, -3.6f), new(0.1f, -1.6f)), default)
            .Add(Land.Path(Paint.Lava, new(0f, 0.6f), new(0f, 3.2f)), default)
            .Add(Mountain(), new(0f, -0.1f, 3.7f)).Edge(Plants.Palm(1.3f), 285f).Edge(Plants.Palm(1.1f), 75f, 150f)
            .Edge(Plants.Rock(0.7f, basalt), 250f).Edge(Plants.Rock(0.5f, basalt), 110f),
        Feast = new Mesh().Rim(Torch(), 16).Rim(Plants.Flower(Paint.Orange, 0.28f), 16, 0.5f),
        Buildings =
        [
            new(HotSpring()), new(Drums()), new(Totem()), new(Telescope()), new(SteamEngine()), new(Forge(), 8f),
            new(FireTemple(), -8f)
        ],
        Life = ["turtle", "parrot", "whale"],
        Sea = new(30, 96, 170),
        Shallows = new(90, 190, 190),
        Sky = new(120, 110, 180),
        Haze = new(255, 196, 160),
        Sun = new(255, 206, 160),
        Shade = new(176, 150, 200)
    };

    private static Mesh Torch() => Forms.Pole(0.035f, 0.5f, Paint.DarkWood)
        .Add(Forms.Ball(0.1f, 0.26f, Paint.Red, Paint.Yellow, 8), new(0f, 0.46f, 0f));

    private static Mesh Mountain() => new Mesh().Lathe(
        18, (1.5f, 0f, basalt.Darker()), (1.1f, 0.7f, basalt), (0.62f, 1.7f, ash), (0.5f, 2f, Paint.Lava),
            (0.36f, 1.9f, Paint.Yellow), (0f, 1.86f, Paint.Yellow))
        .Add(Solids.Rail(0.08f, Paint.Lava, new(0.1f, 1.98f, -0.5f), new(0.24f, 1.3f, -0.86f), new(0.1f, 0.7f, -1.1f),
        new(0.2f, 0.1f, -1.46f)), default);

    private static Mesh HotSpring() => new Mesh()
        .Lathe(22, (0.86f, 0f, basalt), (0.84f, 0.2f, ash.Lighter()), (0.68f, 0.2f, ash.Lighter()), (0.64f, 0.12f, Paint.Mint),
        (0f, 0.12f, Paint.Mint.Lighter()))
        .Around(Plants.Rock(0.3f, ash), 9, 0.8f, 0.05f).Add(Forms.Ball(0.16f, 0.22f, Paint.White), new(0.2f, 0.1f, 0.1f))
        .Add(Forms.Ball(0.11f, 0.16f, Paint.White), new(-0.22f, 0.1f, -0.1f))
        .Add(Solids.Drum(0.14f, 0.3f, Paint.Wood), new(-0.85f, 0f, -0.4f));

    private static Mesh Drums()
    {
        Mesh Drum(float radius, float height, Color color) => new Mesh()
            .Lathe(18, (radius * 0.8f, 0f, color), (radius, height * 0.6f, color), (radius * 1.04f, height, Paint.Cream),
            (0f, height, Paint.White))
            .Add(new Mesh().Lathe(18, (radius * 1.02f, 0f, Paint.Gold), (radius * 1.06f, 0.08f, Paint.Gold)),
            new(0f, height * 0.5f, 0f));
        return Land.Patch(0.9f, Paint.Red.Darker(), 0.04f).Add(Drum(0.4f, 0.75f, Paint.Red), new(0f, 0f, 0.25f))
            .Add(Drum(0.26f, 0.5f, Paint.Orange), new(-0.55f, 0f, -0.15f))
            .Add(Drum(0.24f, 0.44f, Paint.Teal), new(0.5f, 0f, -0.25f))
            .Add(Drum(0.17f, 0.3f, Paint.Purple), new(0f, 0f, -0.5f));
    }

    private static Mesh Totem()
    {
        Color[] colors = [Paint.Red, Paint.Teal, Paint.Yellow];
        Mesh totem = Solids.Drum(0.5f, 0.12f, basalt);
        for (int i = 0; i < 3; i++)
        {
            float foot = 0.1f + i * 0.62f;
            totem.Add(Solids.Drum(0.32f, 0.6f, colors[i], -1f, 14), new(0f, foot, 0f))
                .Add(Forms.Ball(0.08f, 0.14f, Paint.White), new(-0.13f, foot + 0.34f, -0.29f))
                .Add(Forms.Ball(0.08f, 0.14f, Paint.White), new(0.13f, foot + 0.34f, -0.29f))
                .Add(Forms.Ball(0.04f, 0.07f, Paint.Ink), new(-0.13f, foot + 0.37f, -0.35f))
                .Add(Forms.Ball(0.04f, 0.07f, Paint.Ink), new(0.13f, foot + 0.37f, -0.35f))
                .Add(Solids.Block(0.3f, 0.1f, 0.08f, Paint.White), new(0f, foot + 0.12f, -0.31f));
        }

        return totem.Add(Solids.Slab(0.08f, Paint.Orange, new(-0.9f, 0.2f), new(0f, 0f), new(0.9f, 0.2f), new(0f, 0.34f)),
            new(0f, 1.5f, 0.1f)).Add(Houses.Spire(0.26f, 0.4f, Paint.Purple), new(0f, 1.94f, 0f));
    }

    private static Mesh Telescope() => Solids.Drum(0.62f, 0.14f, Paint.Stone)
        .Add(Solids.Rail(0.04f, Paint.Wood, new(-0.4f, 0.1f, -0.3f), new(0f, 0.95f, 0f), new(0.4f, 0.1f, -0.3f)), default)
        .Add(Solids.Stick(new(0f, 0.1f, 0.45f), new(0f, 0.95f, 0f), 0.04f, Paint.Wood), default)
        .Add(Solids.Stick(new(0.45f, 0.75f, -0.25f), new(-0.5f, 1.45f, 0.25f), 0.13f, Paint.Gold), default)
        .Add(Solids.Stick(new(-0.28f, 1.28f, 0.14f), new(-0.62f, 1.54f, 0.32f), 0.18f, Paint.Blue), default);

    private static Mesh SteamEngine() => Solids.Block(1.3f, 0.22f, 0.8f, Paint.Slate)
        .Add(new Mesh().Add(new Mesh().Capsule(0.32f, 0.7f, Paint.Red), default, new(0f, 0f, 90f)), new(0f, 0.56f, 0f))
        .Add(new Mesh().Lathe(18, (0.33f, -0.05f, Paint.Gold), (0.35f, 0.05f, Paint.Gold)), new(-0.2f, 0.56f, 0f),
        new(0f, 0f, 90f))
        .Add(new Mesh().Lathe(18, (0.33f, -0.05f, Paint.Gold), (0.35f, 0.05f, Paint.Gold)), new(0.25f, 0.56f, 0f),
        new(0f, 0f, 90f)).Add(Solids.Drum(0.1f, 0.7f, Paint.Ink, 0.16f), new(-0.4f, 0.8f, 0f))
        .Add(Forms.Ball(0.2f, 0.3f, Paint.White), new(-0.4f, 1.5f, 0f))
        .Add(Forms.Ball(0.14f, 0.22f, Paint.White), new(-0.22f, 1.74f, 0f))
        .Add(Solids.Hoop(0.34f, 0.05f, Paint.Ink, 20), new(0.3f, 0.1f, -0.46f))
        .Add(Solids.Rail(0.03f, Paint.Ink, new(0.3f, 0.1f, -0.46f), new(0.3f, 0.78f, -0.46f)), default)
        .Add(Solids.Rail(0.03f, Paint.Ink, new(-0.04f, 0.44f, -0.46f), new(0.64f, 0.44f, -0.46f)), default);

    private static Mesh Forge() => Houses.Walls(1.5f, 0.95f, 1.1f, basalt.Lighter())
        .Add(Houses.Hip(1.5f, 0.6f, 1.1f, Paint.Brick, 0.35f), new(0f, 0.95f, 0f))
        .Add(Solids.Slab(0.08f, Paint.Lava, new(-0.32f, 0f), new(0.32f, 0f), new(0.32f, 0.4f), new(0f, 0.62f),
        new(-0.32f, 0.4f)), new(-0.3f, 0.1f, -0.54f))
        .Add(Houses.Chimney(1f, basalt), new(0.45f, 1f, 0.1f))
        .Add(Forms.Ball(0.16f, 0.3f, Paint.Lava, Paint.Yellow, 8), new(0.45f, 1.98f, 0.1f))
        .Add(Solids.Drum(0.14f, 0.3f, Paint.Wood), new(0.4f, 0f, -0.9f))
        .Add(Solids.Block(0.44f, 0.12f, 0.2f, Paint.Ink), new(0.4f, 0.3f, -0.9f));

    private static Mesh FireTemple()
    {
        Mesh temple = new();
        for (int i = 0; i < 4; i++)
            temple.Add(Solids.Block(2f - i * 0.42f, 0.42f, 1.7f - i * 0.36f, i % 2 == 0 ? ash : basalt.Lighter(0.15f)),
                new(0f, i * 0.4f, 0f));
        for (int i = 0; i < 6; i++)
            temple.Add(Solids.Block(0.5f, 0.28f, 0.2f, Paint.Lava), new(0f, i * 0.26f, -1.04f + i * 0.16f));
        return temple.Add(Solids.Drum(0.3f, 0.24f, Paint.Gold, 0.4f), new(0f, 1.6f, 0f))
            .Add(Forms.Flame(1f), new(0f, 1.7f, 0f))
            .Add(Torch(), new(-0.8f, 0.4f, -0.65f)).Add(Torch(), new(0.8f, 0.4f, -0.65f));
    }
}
