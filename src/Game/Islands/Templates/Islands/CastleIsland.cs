/*
 * Builds the scenery of a castle island: the ground, a Feast ring of flags, seven buildings and
 * the colours around them, gathered in one plan. The constructor passes Plan to the base class as
 * a method, so no mesh is made until that method is called, and a further call would build them
 * afresh. Each building is a mesh put together from simple solids around its own origin, with y 0
 * as its foot and its doors towards negative z. Add changes the mesh it is called on and also
 * returns it, which is why loops can drop the result while other code chains it.
 */
namespace Kestrane.Ombrix;

[Asset("Islands/Castle")]
internal sealed class CastleIsland() : IslandLayout(Plan)
{
    private static readonly Color wall = new(214, 208, 226), roof = new(92, 96, 200);

    /// <summary>
    /// The numbers given to Edge come in pairs that sum to 360 (284 and 76, 248 and 112), so trees
    /// and hedges mirror each other across the path. Move both of a pair to keep the balance.
    /// Properties not set here keep the defaults of IslandPlan.
    /// </summary>
    private static IslandPlan Plan() => new()
    {
        Ground = Land.Ground(Paint.Stone, Paint.Leaf, new(132, 214, 100))
            .Add(Land.Path(Paint.Stone.Lighter(), new(0f, -3.6f), new(0f, -1.6f)), default)
            .Edge(Plants.Tree(Paint.Leaf), 284f).Edge(Plants.Tree(Paint.Leaf), 76f).Edge(Hedge(), 248f).Edge(Hedge(), 112f),
        Feast = new Mesh().Rim(Houses.Flag(0.9f, Paint.Purple), 10, 0.25f).Rim(Houses.Flag(0.9f, Paint.Gold), 10, 0.75f),
        Buildings =
        [
            new(Roses()), new(Stables(), -10f), new(Well()), new(ShieldHall()), new(WizardTower()), new(Chapel(), 8f),
            new(Castle())
        ],
        Life = ["swan", "dove", "duck"],
        Sky = new(96, 150, 236),
        Haze = new(226, 220, 255)
    };

    private static Mesh Hedge() => Solids.Block(0.7f, 0.4f, 0.3f, Paint.Leaf, 0.1f);

    private static Mesh Roses()
    {
        Mesh garden = Solids.Block(1.4f, 0.08f, 1.2f, Paint.Soil);
        // Three hedges close the back and the two sides, the side ones turned by 90 degrees. The
        // side at negative z stays open for the hoop added at the end.
        foreach ((float x, float z, float yaw) in ((float, float, float)[])[(0f, 0.58f, 0f), (-0.68f, 0f, 90f),
            (0.68f, 0f, 90f)])
            garden.Add(Solids.Block(1.3f, 0.42f, 0.16f, Paint.Leaf, 0.06f), new(x, 0f, z), new(0f, yaw, 0f));
        // Twelve flowers fill four columns and three rows: i % 4 picks x and the whole-number
        // division i / 4 picks z, so i = 6 lands at x 0.14, z -0.08. Colours repeat after three,
        // which does not divide four, so each row starts one colour further on.
        for (int i = 0; i < 12; i++)
            garden.Add(Plants.Flower(i % 3 == 0 ? Paint.White : i % 3 == 1 ? Paint.Red : Paint.Pink, 0.34f),
                new(-0.42f + i % 4 * 0.28f, 0.06f, -0.36f + i / 4 * 0.28f), default, 1.25f);
        return garden.Add(Solids.Hoop(0.42f, 0.05f, Paint.White), new(0f, -0.1f, -0.6f))
            .Around(Forms.Ball(0.06f, 0.1f, Paint.Rose, segments: 7), 1, 0f, 0.7f);
    }

    private static Mesh Stables() => Houses.House(1.5f, 0.72f, 0.8f, Paint.Wood, roof, 0.5f)
        .Add(Solids.Block(0.4f, 0.5f, 0.06f, Paint.DarkWood), new(-0.42f, 0f, -0.42f))
        .Add(Solids.Block(0.4f, 0.5f, 0.06f, Paint.DarkWood), new(0.42f, 0f, -0.42f))
        .Add(Horse(), new(-0.42f, 0f, -0.42f))
        .Add(new Mesh().Add(Solids.Drum(0.16f, 0.34f, Paint.Gold), default, new(0f, 0f, 90f)), new(0.62f, 0.16f, -0.75f));

    private static Mesh Horse() => Forms.Ball(0.14f, 0.3f, Paint.PaleWood)
        .Add(Forms.Ball(0.1f, 0.28f, Paint.PaleWood), new(0f, 0.36f, -0.16f), new(60f, 0f, 0f))
        .Add(Forms.Ball(0.12f, 0.5f, Paint.PaleWood), new(0f, 0.12f, -0.02f))
        .Add(Forms.Ball(0.05f, 0.14f, Paint.DarkWood), new(0f, 0.58f, 0f));

    /// <summary>
    /// The lathe outline climbs the outer wall to 0.46, crosses the rim and drops inside to water
    /// at 0.3, ending at radius 0 to close the surface. The rope starts at 0.58 and is 0.36 long,
    /// so it just meets the crossbar at 0.94, and its foot is inside the bucket, whose top is at
    /// 0.62.
    /// </summary>
    private static Mesh Well() => new Mesh()
        .Lathe(20, (0.56f, 0f, wall.Darker()), (0.56f, 0.46f, wall), (0.42f, 0.46f, wall), (0.4f, 0.3f, Paint.Water),
        (0f, 0.3f, Paint.Water))
        .Add(Forms.Pole(0.05f, 1.2f, Paint.Wood), new(-0.48f, 0f, 0f))
        .Add(Forms.Pole(0.05f, 1.2f, Paint.Wood), new(0.48f, 0f, 0f))
        .Add(Houses.Gable(0.7f, 0.4f, 1f, Paint.Red, Paint.Wood), new(0f, 1.14f, 0f), new(0f, 90f, 0f))
        .Add(Solids.Stick(new(-0.46f, 0.94f, 0f), new(0.46f, 0.94f, 0f), 0.05f, Paint.DarkWood), default)
        .Add(Forms.Pole(0.012f, 0.36f, Paint.Cream), new(0f, 0.58f, 0f))
        .Add(Solids.Drum(0.1f, 0.16f, Paint.Wood), new(0f, 0.46f, 0f));

    private static Mesh ShieldHall()
    {
        // The shield's lower tip is its origin, so placing it at y 0.3 makes it span 0.3 to 0.6 on
        // the wall. The star is set forward in z to show on the face.
        Mesh shield(Color color) =>
            Solids.Slab(0.08f, color, new(-0.14f, 0.3f), new(0.14f, 0.3f), new(0.14f, 0.12f), new(0f, 0f), new(-0.14f, 0.12f))
                .Add(Solids.Star(0.07f, 0.04f, Paint.Gold), new(0f, 0.19f, -0.05f));
        return Houses.House(1.3f, 0.8f, 0.9f, wall, Paint.Red, 0.55f)
            .Add(Houses.Door(Paint.DarkWood, 0.3f, 0.52f), new(0f, 0f, -0.47f))
            .Add(shield(Paint.Blue), new(-0.44f, 0.3f, -0.5f)).Add(shield(Paint.Leaf), new(0.44f, 0.3f, -0.5f))
            .Add(Houses.Flag(0.4f, Paint.Gold), new(-0.6f, 1.25f, 0f)).Add(Houses.Flag(0.4f, Paint.Gold), new(0.6f, 1.25f, 0f));
    }

    private static Mesh WizardTower() => Houses.Tower(0.42f, 1.7f, wall, Paint.Purple, 1.1f)
        .Add(Houses.Tower(0.22f, 0.5f, wall, Paint.Purple, 0.5f), new(0.46f, 1f, -0.1f))
        .Add(Houses.Window(0.18f, 0.26f, Paint.Gold, Paint.Light), new(0f, 1.05f, -0.42f))
        .Add(Houses.Door(Paint.Purple, 0.26f, 0.46f), new(0f, 0f, -0.44f))
        .Add(Solids.Star(0.14f, 0.05f, Paint.Yellow), new(0f, 1.95f, -0.4f))
        .Add(Solids.Star(0.09f, 0.05f, Paint.Yellow), new(0.2f, 2.2f, -0.26f));

    /// <summary>
    /// The bell tower is centred on the house's left wall and its front, -0.3 - 0.25 = -0.55, is
    /// level with the house front. Doors and windows go slightly beyond -0.55 so that they are not
    /// lost in the wall.
    /// </summary>
    private static Mesh Chapel() => Houses.House(1f, 0.9f, 1.1f, Paint.White, roof, 0.6f)
        .Add(Houses.Walls(0.5f, 1.5f, 0.5f, Paint.White), new(-0.5f, 0f, -0.3f))
        .Add(Houses.Hip(0.5f, 0.9f, 0.5f, roof), new(-0.5f, 1.5f, -0.3f))
        .Add(Forms.Ball(0.1f, 0.16f, Paint.Gold), new(-0.5f, 1.12f, -0.58f))
        .Add(Houses.Door(Paint.Wood, 0.26f, 0.5f), new(-0.5f, 0f, -0.56f))
        .Add(Houses.Window(0.2f, 0.4f, Paint.Gold, Paint.Pink), new(0.1f, 0.3f, -0.57f))
        .Add(Houses.Window(0.2f, 0.4f, Paint.Gold, Paint.Sky), new(0.42f, 0.3f, -0.57f));

    private static Mesh Castle()
    {
        Mesh castle = Solids.Block(1.8f, 0.9f, 1.2f, wall).Add(Houses.Walls(0.9f, 1.6f, 0.7f, wall), new(0f, 0f, 0.2f))
            .Add(Houses.Hip(0.9f, 0.7f, 0.7f, roof), new(0f, 1.6f, 0.2f));
        // The signs choose the four corners of the 1.8 by 1.2 base, giving x of 0.9 and z of 0.6
        // either way. Front towers are lower, 1.2 against 1.6, which keeps the rear ones and the
        // keep in view.
        foreach ((int x, int z) in ((int, int)[])[(-1, -1), (1, -1), (1, 1), (-1, 1)])
            castle.Add(Houses.Tower(0.28f, z < 0 ? 1.2f : 1.6f, wall, roof, 0.7f), new(x * 0.9f, 0f, z * 0.6f));
        // Five battlements stand on the base's top at 0.9, from x -0.56 to 0.56. Each is 0.18 wide
        // on a step of 0.28, leaving gaps of 0.1.
        for (int i = 0; i < 5; i++)
            castle.Add(Solids.Block(0.18f, 0.18f, 0.16f, wall), new(-0.56f + i * 0.28f, 0.9f, -0.55f));
        return castle.Add(Solids.Slab(0.1f, Paint.DarkWood, new(-0.24f, 0f), new(0.24f, 0f), new(0.24f, 0.42f), new(0f, 0.62f),
            new(-0.24f, 0.42f)), new(0f, 0f, -0.6f))
                .Add(Houses.Window(0.2f, 0.3f, Paint.Gold, Paint.Light), new(0f, 1.12f, -0.17f))
            .Add(Houses.Flag(0.5f, Paint.Red), new(0f, 2.3f, 0.2f));
    }
}
