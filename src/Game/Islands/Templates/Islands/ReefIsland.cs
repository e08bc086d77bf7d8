/*
 * Describes an underwater-themed island as one IslandPlan, from its coral-edged ground and rim
 * decoration to its buildings and sea colours. The constructor passes Plan on as a method, and
 * running it calls the static helpers that build the meshes. Coral, Starfish, Bubbles and Porthole
 * are shared props, used by several models or by the ground and rim, so a change to one of them
 * shows in several places. Two read-only colours are the only state.
 */
namespace Kestrane.Ombrix;

[Asset("Islands/Reef")]
internal sealed class ReefIsland() : IslandLayout(Plan)
{
    private static readonly Color sand = new(250, 232, 190), coral = new(255, 124, 116);

    private static IslandPlan Plan() => new()
    {
        Ground = Land.Ground(Paint.Mint, Paint.Teal, sand)
            .Add(Land.Path(Paint.Mint, new(0f, -3.6f), new(0.15f, -0.5f), new(0f, 3f)), default)
            .Edge(Coral(coral, 1.2f), 304f).Edge(Coral(Paint.Purple, 1f), 326f).Edge(Coral(Paint.Yellow, 1.1f), 56f)
            .Edge(Coral(Paint.Pink, 0.8f), 106f).Edge(Plants.Rock(0.7f, Paint.Teal), 250f),
        Feast = new Mesh().Rim(Starfish(Paint.Orange), 10).Rim(Starfish(Paint.Rose), 10, 0.5f).Rim(Bubbles(), 10, 0.25f),
        Buildings =
        [
            new(Corals()), new(GiantShell()), new(DivingBell()), new(Submarine(), 10f), new(GlassDome()),
            new(SeaPalace())
        ],
        Life = ["dolphin", "fish", "octopus"],
        Sea = new(10, 150, 190),
        Shallows = new(110, 250, 220)
    };

    /// <summary>
    /// Height scales the positions but not the thickness, so small corals look stubbier. With
    /// height 1.2 the tallest branch starts at 0.36 and ends at 1.2. Its ball begins 0.06 below the
    /// tip to hide the end, and so reaches 1.32, a little above the height asked for.
    /// </summary>
    private static Mesh Coral(Color color, float height)
    {
        Mesh branch = Solids.Stick(default, new(0f, height * 0.5f, 0f), 0.08f, color);
        foreach ((float x, float up, float z) in ((float, float, float)[])[(-0.3f, 0.9f, 0.05f), (0.28f, 1f, 0f),
            (0f, 0.85f, 0.24f), (0.05f, 0.75f, -0.26f)])
            branch.Add(Solids.Stick(new(0f, height * 0.3f, 0f), new(x * height, up * height, z * height), 0.06f, color),
                default).Add(Forms.Ball(0.1f, 0.18f, color, color.Lighter(0.4f), 8),
                    new(x * height, up * height - 0.06f, z * height));
        return branch;
    }

    /// <summary>
    /// The star is drawn upright, so it is turned by 90 degrees to lie flat and lifted by 0.06 to
    /// clear the surface beneath it.
    /// </summary>
    private static Mesh Starfish(Color color) => new Mesh()
        .Add(Solids.Star(0.24f, 0.08f, color), new(0f, 0.06f, 0f), new(90f, 0f, 0f));

    private static Mesh Bubbles() => Forms.Ball(0.1f, 0.2f, Paint.Ice, Paint.White, 9)
        .Add(Forms.Ball(0.07f, 0.14f, Paint.Ice, Paint.White, 8), new(0.1f, 0.3f, 0f))
        .Add(Forms.Ball(0.05f, 0.1f, Paint.Ice, Paint.White, 8), new(-0.05f, 0.55f, 0f));

    private static Mesh Corals() => Land.Patch(0.9f, Paint.Teal.Lighter(), 0.05f).Add(Coral(coral, 1f), new(0f, 0f, 0.2f))
        .Add(Coral(Paint.Purple, 0.7f), new(-0.55f, 0f, -0.1f)).Add(Coral(Paint.Yellow, 0.6f), new(0.55f, 0f, -0.15f))
        .Add(Starfish(Paint.Red), new(0.05f, 0f, -0.6f));

    private static Mesh GiantShell()
    {
        Mesh half = new();
        for (int i = 0; i < 7; i++)
        {
            // Seven ribs fan out from -54 to 54 degrees in steps of 18. The subtraction of 3
            // centres the fan, so it must stay at half of the last index if the rib count changes.
            float angle = (i - 3) * 18f;
            // The rib is moved up by 0.42 in an inner mesh before it is turned, so it swings about
            // the hinge at the origin and not about its own middle.
            half.Add(new Mesh().Add(new Mesh().Capsule(0.13f, 0.56f, i % 2 == 0 ? Paint.Pink : Paint.White),
                new(0f, 0.42f, 0f)), default, new(0f, 0f, -angle));
        }

        // One fan serves as both halves. Tilts of 14 and -82 degrees open the shell by 96 degrees,
        // with the pearl between them.
        return new Mesh().Add(half, new(0f, 0.1f, 0.3f), new(14f, 0f, 0f)).Add(half, new(0f, 0.12f, 0.28f), new(-82f, 0f, 0f))
            .Add(Forms.Ball(0.22f, 0.44f, Paint.White, Paint.Ice), new(0f, 0.2f, -0.1f));
    }

    private static Mesh DivingBell() => new Mesh()
        .Lathe(20, (0.46f, 0f, Paint.Gold), (0.5f, 0.1f, Paint.Gold), (0.48f, 0.5f, Paint.Orange),
        (0.36f, 0.86f, Paint.Orange), (0f, 1.02f, Paint.Gold))
            .Add(new Mesh().Add(Solids.Drum(0.2f, 0.08f, Paint.Gold), default, new(-90f, 0f, 0f)), new(0f, 0.52f, -0.42f))
            .Add(new Mesh().Add(Solids.Drum(0.14f, 0.1f, Paint.Glass), default, new(-90f, 0f, 0f)), new(0f, 0.52f, -0.44f))
        .Add(Solids.Hoop(0.12f, 0.035f, Paint.Slate), new(0f, 0.98f, 0f))
        .Add(Forms.Pole(0.06f, 1.7f, Paint.Wood), new(-0.75f, 0f, 0.2f))
        .Add(Solids.Rail(0.05f, Paint.Wood, new(-0.75f, 1.66f, 0.2f), new(0.1f, 1.66f, 0f)), default)
        .Add(Forms.Pole(0.015f, 0.5f, Paint.Cream), new(0f, 1.18f, 0f)).Add(Bubbles(), new(0.6f, 0f, -0.3f));

    /// <summary>
    /// The hull's centre is at 0.55 and its radius is 0.42, so its lowest point is 0.13. The skids
    /// are 0.16 tall and reach just into it.
    /// </summary>
    private static Mesh Submarine() => new Mesh()
        .Add(new Mesh().Add(new Mesh().Capsule(0.42f, 0.8f, Paint.Yellow), default, new(0f, 0f, 90f)), new(0f, 0.55f, 0f))
        .Add(Solids.Drum(0.22f, 0.34f, Paint.Yellow), new(0.05f, 0.9f, 0f))
        .Add(Solids.Drum(0.25f, 0.06f, Paint.Red), new(0.05f, 1.22f, 0f))
        .Add(Solids.Rail(0.04f, Paint.Slate, new(0.05f, 1.2f, 0f), new(0.05f, 1.6f, 0f), new(-0.14f, 1.6f, 0f)), default)
        .Add(Porthole(), new(-0.36f, 0.58f, -0.4f)).Add(Porthole(), new(0.02f, 0.58f, -0.42f))
        .Add(Porthole(), new(0.4f, 0.58f, -0.4f))
        .Add(Solids.Star(0.24f, 0.06f, Paint.Red, 4), new(0.86f, 0.55f, 0f), new(0f, 90f, 0f))
        .Add(Solids.Block(0.2f, 0.16f, 0.7f, Paint.Slate), new(-0.3f, 0f, 0f))
        .Add(Solids.Block(0.2f, 0.16f, 0.7f, Paint.Slate), new(0.3f, 0f, 0f));

    /// <summary>
    /// The glass is 0.02 longer than the red ring, so it shows in front instead of being hidden
    /// inside. Both extend from the origin towards negative z, which lets callers place the
    /// porthole directly on a front wall.
    /// </summary>
    private static Mesh Porthole() => new Mesh().Add(Solids.Drum(0.12f, 0.06f, Paint.Red), default, new(-90f, 0f, 0f))
        .Add(Solids.Drum(0.08f, 0.08f, Paint.Glass), default, new(-90f, 0f, 0f));

    private static Mesh GlassDome()
    {
        Mesh dome = Solids.Drum(0.95f, 0.22f, Paint.White)
            .Add(Houses.Dome(0.86f, 0.9f, Paint.Glass, Paint.White), new(0f, 0.2f, 0f));
        for (int i = 0; i < 6; i++)
        {
            // A rib is a quarter arc of seven points, 15 degrees apart, hence the division by 6
            // and not 7.
            var rib = new Vector3[7];
            for (int j = 0; j < rib.Length; j++)
            {
                (float up, float out_) = MathF.SinCos(j * MathF.PI / 2f / 6f);
                (float sin, float cos) = MathF.SinCos(i * MathF.Tau / 6f + 0.3f);
                // At j = 0 the point is at radius 0.88 and height 0.2, and at j = 6 it is on the
                // axis at 1.12, where the six ribs meet. The radius is 0.02 more than the dome's
                // 0.86, which keeps the ribs outside the glass.
                rib[j] = new Vector3(cos * out_ * 0.88f, 0.2f + up * 0.92f, sin * out_ * 0.88f);
            }

            dome.Add(Solids.Rail(0.03f, Paint.Teal, rib), default);
        }

        return dome.Add(Houses.Door(Paint.Teal, 0.34f, 0.5f), new(0f, 0f, -0.94f))
            .Add(Forms.Ball(0.08f, 0.16f, Paint.Gold), new(0f, 1.1f, 0f)).Add(Coral(coral, 0.6f), new(0.95f, 0f, -0.4f));
    }

    private static Mesh SeaPalace()
    {
        Mesh palace = Solids.Drum(0.62f, 1.1f, Paint.Mint, 0.56f)
            .Add(Houses.Dome(0.62f, 0.6f, Paint.Pink, Paint.White), new(0f, 1.1f, 0f))
            .Add(Houses.Spire(0.1f, 0.5f, Paint.Gold), new(0f, 1.64f, 0f));
        // The rear pair is 0.5 taller, so it stays visible behind the front pair. Caps follow the
        // height: at 1.5 the dome ends at 1.84 and the ball starts at 1.8, sunk slightly into it.
        foreach ((float x, float z, float height) in ((float, float, float)[])[(-0.75f, -0.1f, 1f), (0.75f, -0.1f, 1f),
            (-0.5f, 0.5f, 1.5f), (0.5f, 0.5f, 1.5f)])
            palace.Add(Solids.Drum(0.24f, height, Paint.White, 0.2f), new(x, 0f, z))
                .Add(Houses.Dome(0.27f, 0.34f, coral, Paint.White), new(x, height, z))
                .Add(Forms.Ball(0.07f, 0.14f, Paint.Gold), new(x, height + 0.3f, z));
        // Turning the starfish by -90 degrees cancels the 90 inside Starfish, so it stands upright
        // against the wall.
        return palace.Add(Houses.Door(Paint.Purple, 0.34f, 0.56f), new(0f, 0f, -0.62f))
            .Add(Porthole(), new(-0.26f, 0.8f, -0.54f)).Add(Porthole(), new(0.26f, 0.8f, -0.54f))
            .Add(Starfish(Paint.Orange), new(0f, 0.82f, -0.64f), new(-90f, 0f, 0f));
    }
}
