namespace Kestrane.Ombrix;

[Asset("Islands/Winter")]
internal sealed class WinterIsland() : IslandLayout(Plan)
{
    private static IslandPlan Plan() => new()
    {
        Ground = Land.Ground(Paint.Ice, Paint.Ice.Darker(0.15f), Paint.Snow)
            .Add(Land.Path(Paint.Ice, new(0f, -3.6f), new(0.1f, 0f), new(0f, 3f)), default)
            .Edge(Plants.Fir(1.8f, null, true), 312f).Edge(Plants.Fir(1.3f, null, true), 335f)
            .Edge(Plants.Fir(1.6f, null, true), 40f).Edge(Plants.Rock(0.6f, Paint.Ice), 110f)
            .Edge(Forms.Ball(0.4f, 0.36f, Paint.Snow), 252f),
        Feast = new Mesh().Rim(Lights(), 14).Rim(Present(Paint.Red), 7, 0.25f).Rim(Present(Paint.Teal), 7, 0.75f),
        Buildings =
        [
            new(Snowman()), new(Sleigh(), 16f), new(Firs()), new(SkiLift()), new(IceRink()), new(MountainHut(), -8f)
        ],
        Life = ["seal", "penguin", "snowflake"],
        Sea = new(30, 120, 190),
        Shallows = new(140, 222, 240),
        Sky = new(110, 180, 230),
        Haze = new(226, 242, 255),
        Sun = new(255, 244, 226),
        Shade = new(176, 196, 240)
    };

    private static Mesh Lights() => Forms.Pole(0.02f, 0.6f, Paint.Slate)
        .Add(Forms.Ball(0.1f, 0.2f, Paint.Yellow, Paint.White, 9), new(0f, 0.56f, 0f));

    private static Mesh Present(Color color) => Solids.Block(0.3f, 0.26f, 0.3f, color)
        .Add(Solids.Block(0.07f, 0.28f, 0.32f, Paint.Gold, 0.01f), default)
        .Add(Solids.Block(0.32f, 0.28f, 0.07f, Paint.Gold, 0.01f), default)
        .Add(Forms.Ball(0.07f, 0.1f, Paint.Gold, segments: 7), new(0f, 0.27f, 0f));

    private static Mesh Snowman() => Forms.Ball(0.55f, 0.92f, Paint.Ice, Paint.Snow)
        .Add(Forms.Ball(0.4f, 0.72f, Paint.Ice, Paint.Snow), new(0f, 0.76f, 0f))
        .Add(Forms.Ball(0.29f, 0.54f, Paint.Ice, Paint.Snow), new(0f, 1.34f, 0f))
        .Add(Solids.Drum(0.3f, 0.05f, Paint.Ink), new(0f, 1.78f, 0f))
        .Add(Solids.Drum(0.2f, 0.34f, Paint.Ink), new(0f, 1.8f, 0f))
        .Add(Solids.Drum(0.21f, 0.08f, Paint.Red), new(0f, 1.84f, 0f))
        .Add(Solids.Stick(new(0f, 1.6f, -0.26f), new(0f, 1.58f, -0.54f), 0.05f, Paint.Orange), default)
        .Add(Forms.Ball(0.04f, 0.08f, Paint.Ink, segments: 7), new(-0.1f, 1.66f, -0.26f))
        .Add(Forms.Ball(0.04f, 0.08f, Paint.Ink, segments: 7), new(0.1f, 1.66f, -0.26f))
        .Add(new Mesh().Lathe(18, (0.28f, 0f, Paint.Red), (0.34f, 0.06f, Paint.Red), (0.27f, 0.12f, Paint.Red)),
        new(0f, 1.3f, 0f)).Add(Solids.Block(0.14f, 0.36f, 0.07f, Paint.Red), new(0.16f, 1f, -0.36f))
        .Add(Solids.Stick(new(0.36f, 1.1f, 0f), new(0.85f, 1.4f, -0.1f), 0.03f, Paint.DarkWood), default)
        .Add(Solids.Stick(new(-0.36f, 1.1f, 0f), new(-0.85f, 1.3f, -0.1f), 0.03f, Paint.DarkWood), default);

    private static Mesh Sleigh() => Solids.Hull(1.4f, 0.74f, 0.4f, Paint.Red, Paint.DarkWood)
        .Add(Solids.Block(0.2f, 0.6f, 0.7f, Paint.Red, 0.08f), new(0.48f, 0.3f, 0f))
        .Add(Forms.Ball(0.4f, 0.66f, Paint.Wood, Paint.PaleWood), new(0.1f, 0.4f, 0f))
        .Add(Present(Paint.Teal), new(-0.34f, 0.42f, -0.1f))
        .Add(Present(Paint.Yellow), new(-0.3f, 0.42f, 0.2f), new(0f, 30f, 0f), 0.8f)
        .Add(Solids.Rail(0.035f, Paint.Gold, new(-1f, 0.3f, -0.4f), new(-0.8f, 0.02f, -0.4f), new(0.8f, 0.02f, -0.4f)), default)
        .Add(Solids.Rail(0.035f, Paint.Gold, new(-1f, 0.3f, 0.4f), new(-0.8f, 0.02f, 0.4f), new(0.8f, 0.02f, 0.4f)), default);

    private static Mesh Firs() => Land.Patch(0.85f, Paint.White, 0.06f).Add(Plants.Fir(1.7f, null, true), new(-0.1f, 0f, 0.25f))
        .Add(Plants.Fir(1.1f, null, true), new(0.55f, 0f, -0.1f))
        .Add(Plants.Fir(0.9f, null, true), new(-0.55f, 0f, -0.3f))
        .Add(Solids.Star(0.16f, 0.06f, Paint.Gold), new(-0.1f, 1.74f, 0.25f));

    private static Mesh SkiLift()
    {
        Mesh chair = Forms.Pole(0.02f, 0.5f, Paint.Slate).Add(Solids.Block(0.46f, 0.05f, 0.24f, Paint.Orange), default)
            .Add(Solids.Block(0.46f, 0.28f, 0.05f, Paint.Orange), new(0f, 0f, 0.12f));
        return Solids.Drum(0.2f, 0.2f, Paint.Stone).Add(Forms.Pole(0.08f, 2f, Paint.Blue), default)
            .Add(Solids.Rail(0.06f, Paint.Blue, new(-0.7f, 2f, 0f), new(0.7f, 2f, 0f)), default)
            .Add(Solids.Rail(0.02f, Paint.Ink, new(-0.65f, 1.7f, -0.9f), new(-0.65f, 2.04f, 0f), new(-0.65f, 2.2f, 0.9f)),
            default).Add(Solids.Rail(0.02f, Paint.Ink, new(0.65f, 1.7f, -0.9f), new(0.65f, 2.04f, 0f), new(0.65f, 2.2f, 0.9f)),
                default)
            .Add(chair, new(-0.65f, 1.3f, -0.55f)).Add(chair, new(0.65f, 1.55f, 0.35f))
            .Add(Forms.Ball(0.5f, 0.3f, Paint.Snow), default);
    }

    private static Mesh IceRink()
    {
        Mesh rink = new Mesh()
            .Lathe(32, (1.1f, 0f, Paint.Red), (1.1f, 0.2f, Paint.White), (1.02f, 0.2f, Paint.White), (1.02f, 0.06f, Paint.Ice),
            (0.5f, 0.06f, Paint.Ice), (0.47f, 0.064f, Paint.Blue), (0.43f, 0.06f, Paint.Ice), (0f, 0.06f, Paint.Ice));
        return rink.Around(Forms.Pole(0.03f, 0.8f, Paint.Slate), 6, 1.06f, 0.1f)
            .Around(Forms.Ball(0.09f, 0.18f, Paint.Light, Paint.White, 9), 6, 1.06f, 0.88f)
            .Add(Solids.Drum(0.3f, 0.1f, Paint.White), new(0f, 0.06f, 0.3f))
            .Add(Plants.Fir(0.9f, null, true), new(0f, 0.1f, 0.3f));
    }

    private static Mesh MountainHut() => Solids.Block(1.7f, 0.4f, 1.2f, Paint.Stone)
        .Add(Houses.Walls(1.6f, 0.8f, 1.1f, Paint.Wood), new(0f, 0.36f, 0f))
        .Add(Houses.Gable(1.1f, 0.8f, 1.6f, Paint.Snow, Paint.Wood), new(0f, 1.16f, 0f), new(0f, 90f, 0f))
        .Add(Houses.Door(Paint.Red, 0.32f, 0.56f), new(-0.3f, 0.4f, -0.57f))
        .Add(Houses.Window(0.34f, 0.3f, Paint.White, Paint.Light), new(0.36f, 0.66f, -0.57f))
        .Add(Houses.Chimney(0.8f, Paint.Stone), new(0.5f, 1.3f, 0.2f))
        .Add(Solids.Block(0.5f, 0.2f, 0.3f, Paint.Stone), new(-0.3f, 0.1f, -0.7f))
        .Add(Solids.Block(0.5f, 0.2f, 0.3f, Paint.Stone), new(-0.3f, 0f, -0.9f))
        .Add(Forms.Ball(0.2f, 0.3f, Paint.Snow), new(0.5f, 2.05f, 0.2f));
}
