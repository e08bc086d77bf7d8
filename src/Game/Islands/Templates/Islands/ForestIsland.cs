/*
 * Builds the scenery of a forest island: mossy ground edged with firs, a ring of mushrooms and
 * lanterns, and five places such as a campfire and a log lodge. Plan is passed to the base class
 * as a method and joins the results when it is called. The builders mix ready-made plants and
 * houses with parts shaped here. One mesh, such as a log or a nest, may be built first and then
 * placed, sometimes more than once with a different position, turn or scale.
 */
namespace Kestrane.Ombrix;

[Asset("Islands/Forest")]
internal sealed class ForestIsland() : IslandLayout(Plan)
{
    private static readonly Color moss = new(88, 176, 78);

    private static IslandPlan Plan() => new()
    {
        Ground = Land.Ground(Paint.Stone, moss.Darker(0.35f), moss)
            .Add(Land.Path(Paint.Soil.Lighter(), new(0f, -3.6f), new(-0.1f, -1.2f), new(0.1f, 0.9f)), default)
            .Edge(Plants.Fir(1.9f), 312f).Edge(Plants.Fir(1.5f), 332f).Edge(Plants.Fir(2f), 35f).Edge(Plants.Fir(1.4f), 58f)
            .Edge(Plants.Fir(1.2f), 262f)
            .Edge(Plants.Rock(0.6f), 112f),
        Feast = new Mesh().Rim(Plants.Mushroom(0.36f, Paint.Red), 12).Rim(Lantern(), 12, 0.5f),
        Buildings =
        [
            new(Campfire()), new(Mushrooms()), new(Nest()), new(TreeHouse()), new(Lodge())
        ],
        Life = ["owl", "duck", "butterfly"],
        Sea = new(26, 118, 176),
        Shallows = new(74, 200, 180),
        Sun = new(255, 232, 180)
    };

    private static Mesh Lantern() => Forms.Pole(0.025f, 0.55f, Paint.DarkWood)
        .Add(Forms.Ball(0.1f, 0.2f, Paint.Yellow, Paint.White, 10), new(0f, 0.5f, 0f));

    private static Mesh Campfire()
    {
        // The capsule stands upright when made, so it is laid along x and raised by its radius of
        // 0.1 to rest on the ground. Being stored in this form, it needs only a turn about y
        // wherever it is used.
        Mesh log = new Mesh().Add(new Mesh().Capsule(0.1f, 0.6f, Paint.Wood), new(0f, 0.1f, 0f), new(0f, 0f, 90f));
        // Two logs at 0.7 scale cross inside the ring of stones, the second 0.06 higher so that it
        // lies over the first. Three at full size stand as seats 0.85 away at the back and sides,
        // leaving the side at negative z open.
        return new Mesh().Around(Plants.Rock(0.2f), 10, 0.42f, 0f)
            .Add(log, default, new(0f, 40f, 0f), 0.7f).Add(log, new(0f, 0.06f, 0f), new(0f, -40f, 0f), 0.7f)
            .Add(Forms.Flame(0.8f), new(0f, 0.08f, 0f))
            .Add(Forms.Flame(0.5f), new(0.16f, 0.08f, -0.12f))
            .Add(log, new(0f, 0f, 0.85f)).Add(log, new(-0.85f, 0f, 0f), new(0f, 90f, 0f))
            .Add(log, new(0.85f, 0f, 0f), new(0f, 90f, 0f));
    }

    private static Mesh Mushrooms() => Land.Patch(0.9f, moss.Lighter(0.2f), 0.04f)
        .Add(Plants.Mushroom(1.15f, Paint.Red), new(0.1f, 0f, 0.2f))
        .Add(Plants.Mushroom(0.7f, Paint.Orange), new(-0.6f, 0f, -0.1f))
        .Add(Plants.Mushroom(0.5f, Paint.Purple), new(0.6f, 0f, -0.4f))
        .Add(Plants.Mushroom(0.3f, Paint.Red), new(-0.1f, 0f, -0.6f));

    private static Mesh Nest()
    {
        // The outline rises outside to a rim at 0.34, then folds back in and down to a floor at
        // 0.14, which gives a hollow bowl.
        Mesh nest = new Mesh()
            .Lathe(18, (0.2f, 0f, Paint.DarkWood), (0.52f, 0.1f, Paint.Wood), (0.6f, 0.34f, Paint.PaleWood),
            (0.46f, 0.34f, Paint.Wood), (0.3f, 0.16f, Paint.DarkWood), (0f, 0.14f, Paint.DarkWood));
        // The nest is placed at 0.74, so its floor is at 0.88 and hides the trunk's top at 0.8.
        // The rim is at 1.08 and the eggs reach 1.22, so their tips show from the side.
        return Forms.Pole(0.24f, 0.8f, Paint.DarkWood, 0.2f)
            .Add(Solids.Stick(new(0f, 0.5f, 0f), new(0.5f, 0.95f, 0.2f), 0.07f, Paint.DarkWood), default)
            .Add(Plants.Bush(0.3f), new(0.55f, 0.9f, 0.25f))
            .Add(nest, new(0f, 0.74f, 0f))
            .Add(Forms.Ball(0.13f, 0.3f, Paint.Sky, Paint.White), new(-0.16f, 0.92f, -0.05f))
            .Add(Forms.Ball(0.13f, 0.3f, Paint.Mint, Paint.White), new(0.14f, 0.92f, -0.1f))
            .Add(Forms.Ball(0.13f, 0.3f, Paint.Pink, Paint.White), new(0f, 0.92f, 0.16f));
    }

    /// <summary>
    /// The trunk is 2 high and passes through the deck and the house. The roof ends at 1.08 + 0.62
    /// + 0.42 = 2.12, so the trunk stays hidden within it. The deck reaches forward to z -0.8,
    /// where the tilted ladder meets it.
    /// </summary>
    private static Mesh TreeHouse() => Forms.Pole(0.3f, 2f, Paint.DarkWood, 0.22f)
        .Add(Solids.Block(1.5f, 0.09f, 1.4f, Paint.PaleWood), new(0f, 1f, -0.1f))
        .Add(Houses.House(1f, 0.62f, 0.8f, Paint.Wood, Paint.Red, 0.42f), new(0f, 1.08f, 0f))
        .Add(Houses.Window(0.22f, 0.22f, Paint.Cream, Paint.Light), new(-0.2f, 1.3f, -0.42f))
        .Add(Houses.Door(Paint.DarkWood, 0.22f, 0.42f), new(0.22f, 1.08f, -0.42f))
        .Add(Forms.Ball(0.62f, 0.9f, Paint.Leaf, Paint.Grass), new(-0.42f, 1.72f, 0.42f))
        .Add(Forms.Ball(0.55f, 0.8f, Paint.Leaf, Paint.Grass), new(0.5f, 1.8f, 0.36f))
        .Add(Ladder(1f), new(0.55f, 0f, -0.85f), new(12f, 0f, 0f));

    private static Mesh Ladder(float height)
    {
        Mesh ladder = Forms.Pole(0.025f, height, Paint.PaleWood)
            .Add(Forms.Pole(0.025f, height, Paint.PaleWood), new(0.24f, 0f, 0f));
        // Rungs start at 0.15 and repeat each 0.2 while below the top, so a height of 1 gives
        // five, the last at 0.95. A height of 0.15 or less gives none. The origin is the foot of
        // the left pole, not the middle of the ladder.
        for (float step = 0.15f; step < height; step += 0.2f)
            ladder.Add(Solids.Stick(new(0f, step, 0f), new(0.24f, step, 0f), 0.02f, Paint.PaleWood), default);
        return ladder;
    }

    private static Mesh Lodge()
    {
        Mesh lodge = new();
        // Six rows of logs cover the front and back walls. They are 0.2 thick on a step of 0.18,
        // so they overlap and leave no gap, and the top row ends at 1.0 + 0.1 = 1.1, the height of
        // the core and the foot of the roof.
        for (int i = 0; i < 6; i++)
        {
            Mesh log = new Mesh().Capsule(0.1f, 2f, i % 2 == 0 ? Paint.Wood : Paint.Wood.Darker(0.12f));
            lodge.Add(log, new(0f, 0.1f + i * 0.18f, -0.62f), new(0f, 0f, 90f))
                .Add(log, new(0f, 0.1f + i * 0.18f, 0.62f), new(0f, 0f, 90f));
        }

        // The core fills the space between the log walls. Logs bulge out to z -0.72, so the door
        // and windows are set at -0.74 rather than just in front of the core at -0.6.
        return lodge.Add(Solids.Block(1.9f, 1.1f, 1.2f, Paint.DarkWood), default)
            .Add(Houses.Gable(1.4f, 0.9f, 2.1f, Paint.Leaf, Paint.Wood), new(0f, 1.1f, 0f), new(0f, 90f, 0f))
            .Add(Houses.Door(Paint.Red, 0.36f, 0.6f), new(0f, 0f, -0.74f))
            .Add(Houses.Window(0.28f, 0.28f, Paint.Cream, Paint.Light), new(-0.62f, 0.42f, -0.74f))
            .Add(Houses.Window(0.28f, 0.28f, Paint.Cream, Paint.Light), new(0.62f, 0.42f, -0.74f))
            .Add(Houses.Chimney(0.9f, Paint.Stone), new(0.7f, 1.2f, 0.3f))
            .Add(Plants.Fir(0.8f), new(-1.35f, 0f, -0.4f));
    }
}
