/*
 * Builds each animal from balls, poles and turned outlines, joined by chained Add calls that
 * change the mesh they are called on. Noses point along z, and paired parts come from loops in
 * which side is -1 and then 1. Putting a mesh into a new one moves or turns all it holds so far,
 * so parts added before that step use the old coordinates and parts added after it use the new
 * ones. Body, Fin, Fluke, Flippers and Floe make the shared parts, while SkyLife lends Head, Eyes
 * and Lying. Each call builds a new mesh.
 */
namespace Kestrane.Ombrix;

/// <summary>The meshes of animals that swim around islands. Their height 0 is at the water's surface.</summary>
internal static class SeaLife
{
    private static readonly Color steel = new(98, 148, 204), deep = new(62, 104, 178), hide = new(158, 132, 158), scales = new(98, 158, 84);

    /// <summary>
    /// The neck's length is added to both the pole and the height of the head, so that they stay
    /// joined. With neck 0 the pole is 0.12 long and the head sits at 0.13; with 0.16 they become
    /// 0.28 and 0.29.
    /// </summary>
    public static Mesh Waterfowl(Color feathers, float neck) => new Mesh()
        .Add(Forms.Ball(0.17f, 0.25f, feathers, segments: 14), new(0f, -0.07f, 0f))
        .Add(Forms.Ball(0.08f, 0.2f, feathers, segments: 10), new(0f, 0.03f, -0.1f), new(-50f, 0f, 0f))
        .Add(Forms.Pole(0.05f, 0.12f + neck, feathers), new(0f, 0.07f, 0.12f))
        .Add(SkyLife.Head(0.11f, feathers), new(0f, 0.13f + neck, 0.14f));

    /// <summary>
    /// Two outline points share a place but not a colour where the band begins and ends, which
    /// gives a sharp edge instead of a gradual change. Lying turns the outline's second number into
    /// z, so the body runs from -0.26 at the tail to 0.26 at the nose. The fins and eyes are added
    /// after it, in the turned coordinates.
    /// </summary>
    public static Mesh Fish(Color body, Color band) => new Mesh()
        .Lathe(12, (0f, -0.26f, body), (0.06f, -0.2f, body), (0.12f, -0.06f, body), (0.12f, -0.06f, band),
            (0.13f, 0.04f, band), (0.13f, 0.04f, body), (0.09f, 0.18f, body), (0f, 0.26f, body))
        .Lying()
        .Add(Fin(band, new(0f, 0f), new(-0.2f, 0.15f), new(-0.15f, 0f), new(-0.2f, -0.15f)), new(0f, 0f, -0.2f))
        .Add(Fin(band, new(0.08f, 0f), new(-0.1f, 0f), new(-0.12f, 0.1f)), new(0f, 0.1f, 0f))
        .Eyes(new(0.08f, 0.04f, 0.14f), 0.025f);

    /// <summary>
    /// The outline runs from tail to nose. Its radius falls quickly to 0.045 at 0.35 and then
    /// hardly changes until 0.45, which forms the beak.
    /// </summary>
    public static Mesh Dolphin() => Body(steel, Paint.White, 0.035f,
            (0f, -0.5f), (0.05f, -0.42f), (0.12f, -0.18f), (0.15f, 0.06f), (0.13f, 0.22f), (0.09f, 0.31f),
            (0.045f, 0.35f), (0.035f, 0.45f), (0f, 0.48f))
        .Add(Fin(steel, new(0.1f, 0f), new(-0.08f, 0f), new(-0.12f, 0.17f)), new(0f, 0.12f, 0f))
        .Add(Fluke(steel, 0.2f), new(0f, 0f, -0.44f))
        .Add(Flippers(steel, 0.2f), new(0f, -0.05f, 0.12f))
        .Eyes(new(0.095f, 0.04f, 0.27f), 0.022f);

    /// <summary>
    /// The body, the arc of drops and the spout are built separately and joined at the end, because
    /// the drops are repeated as a group.
    /// </summary>
    public static Mesh Whale()
    {
        // The fluke is tilted by 24 degrees about x, which raises its rear edge.
        Mesh whale = Body(deep, Paint.Snow, 0.06f,
                (0f, -0.62f), (0.06f, -0.55f), (0.14f, -0.36f), (0.28f, -0.05f), (0.32f, 0.18f), (0.28f, 0.38f), (0.16f, 0.5f), (0f, 0.54f))
            .Add(new Mesh().Add(Fluke(deep, 0.3f), default, new(24f, 0f, 0f)), new(0f, 0.04f, -0.58f))
            .Eyes(new(0.25f, 0.14f, 0.34f), 0.034f);
        // One arc of four shrinking drops. The height 0.1 + 0.09i - 0.02i² gives 0.1, 0.17, 0.2
        // and 0.19, while the distance 0.02i² gives 0, 0.02, 0.08 and 0.18, so the water rises,
        // bends outwards and begins to fall.
        Mesh drops = new();
        for (int i = 0; i < 4; i++)
            drops.Add(Forms.Ball(0.05f - 0.006f * i, 0.1f, Paint.Ice, Paint.White, 8), new(0f, 0.1f + 0.09f * i - 0.02f * i * i, 0.02f * i * i));
        // The body is lifted by 0.04, which puts its back at about 0.36. The spout starts at 0.32,
        // inside the back, so that no gap shows, and the arcs of drops start from 0.36.
        return new Mesh().Add(whale, new(0f, 0.04f, 0f)).Add(Forms.Pole(0.03f, 0.2f, Paint.White), new(0f, 0.32f, 0.16f))
            .Add(new Mesh().Around(drops, 5, 0.03f, 0f), new(0f, 0.36f, 0.16f));
    }

    public static Mesh Turtle()
    {
        // The shell is not laid down like the fish: its outline's second number stays the height,
        // from -0.04 below the water to 0.2 at the top.
        Mesh turtle = new Mesh()
            .Lathe(16, (0.2f, -0.04f, Paint.Cream), (0.25f, 0.02f, Paint.Wood), (0.22f, 0.1f, Paint.DarkLeaf),
                (0.13f, 0.18f, Paint.Leaf), (0f, 0.2f, Paint.Leaf))
            .Around(Forms.Ball(0.05f, 0.04f, Paint.DarkLeaf, segments: 6), 5, 0.13f, 0.13f, 40f)
            .Add(Forms.Ball(0.09f, 0.16f, Paint.Grass), new(0f, 0.02f, 0.3f)).Eyes(new(0.06f, 0.12f, 0.36f), 0.022f);
        // The front pair, at z 0.14, is longer than the rear pair. Flippers reach about 1.7 times
        // the given number, so 0.22 ends near 0.37 and 0.14 near 0.24, both outside the shell at
        // their z.
        foreach (float z in new[] { -0.16f, 0.14f })
            turtle.Add(Flippers(Paint.Grass, z > 0f ? 0.22f : 0.14f), new(0f, 0.01f, z), new(0f, 0f, 0f));
        return turtle;
    }

    /// <summary>The part of a hippo above the water.</summary>
    public static Mesh Hippo()
    {
        // These parts are placed as if the hippo stood at height 0; the last step lowers them
        // together.
        Mesh hippo = Forms.Ball(0.27f, 0.38f, hide, segments: 16)
            .Add(Forms.Ball(0.18f, 0.32f, hide), new(0f, 0.04f, 0.26f))
            .Add(Forms.Ball(0.19f, 0.24f, hide.Lighter(0.15f)), new(0f, 0f, 0.42f));
        foreach (float side in new[] { -1f, 1f })
            hippo.Add(Forms.Ball(0.05f, 0.09f, hide, Paint.Pink, 8), new(side * 0.12f, 0.32f, 0.2f))
                .Add(Forms.Ball(0.03f, 0.03f, hide.Darker(0.5f), segments: 6), new(side * 0.07f, 0.2f, 0.5f));
        // Lowering by 0.14 leaves the body's ball, which is 0.38 high, showing 0.24 above the
        // water. The eyes are added after the move, so their position already includes it.
        return new Mesh().Add(hippo, new(0f, -0.14f, -0.1f)).Eyes(new(0.085f, 0.19f, 0.25f), 0.03f);
    }

    public static Mesh Crocodile()
    {
        // The snout is a block from z 0.21 to 0.63. It begins inside the body, which ends at 0.3,
        // so the two look joined.
        Mesh crocodile = new Mesh()
            .Lathe(12, (0f, -0.75f, scales), (0.05f, -0.5f, scales), (0.13f, -0.2f, scales),
                (0.15f, 0.05f, scales), (0.12f, 0.22f, scales), (0f, 0.3f, scales)).Lying()
            .Add(Solids.Block(0.2f, 0.1f, 0.42f, scales.Lighter(0.12f), 0.045f), new(0f, 0f, 0.42f));
        // The ridge along the back. Each fin is 0.12 long and they are 0.12 apart, so they meet
        // end to end. Max keeps the first two at height 0.12; the others go down by 0.03 each, to
        // 0 at z -0.5, as the tail gets thinner.
        for (int i = 0; i < 6; i++)
            crocodile.Add(Fin(scales.Darker(), new(0.06f, 0f), new(-0.06f, 0f), new(-0.03f, 0.09f)),
                new(0f, 0.12f - 0.03f * MathF.Max(0, i - 1), 0.1f - 0.12f * i));
        // On each side: a bump that carries the eye, a nostril near the end of the snout, and a
        // tooth at x 0.1, which is the snout's edge.
        foreach (float side in new[] { -1f, 1f })
            crocodile.Add(Forms.Ball(0.055f, 0.12f, scales.Lighter(0.12f), segments: 8), new(side * 0.07f, 0.08f, 0.26f))
                .Add(Forms.Ball(0.025f, 0.04f, scales.Darker(), segments: 6), new(side * 0.05f, 0.09f, 0.58f))
                .Add(Forms.Ball(0.015f, 0.04f, Paint.White, segments: 6), new(side * 0.1f, 0.01f, 0.5f));
        return crocodile.Eyes(new(0.08f, 0.15f, 0.3f), 0.024f);
    }

    public static Mesh Octopus()
    {
        // The eyes go on while the mesh is only the head.
        Mesh octopus = Forms.Ball(0.2f, 0.42f, Paint.Rose, Paint.Pink, 16).Eyes(new(0.085f, 0.25f, 0.17f), 0.042f);
        // A hoop stands on its lowest point, so lowering it by its radius of 0.09 puts its middle
        // at the water's surface. Only the upper half shows, like an arm that leaves the water and
        // dips in again.
        octopus.Around(new Mesh().Add(Solids.Hoop(0.09f, 0.035f, Paint.Rose, 14), new(0f, -0.09f, 0f), new(0f, 90f, 0f)), 6, 0.28f, 0f, start: 0.5f);
        // Two more arms are held up out of the water. Four points make three sticks, and a ball
        // covers the end of the last one.
        foreach (float side in new[] { -1f, 1f })
            octopus.Add(Solids.Rail(0.035f, Paint.Rose, new(side * 0.16f, 0f, 0f), new(side * 0.3f, 0.1f, 0f),
                new(side * 0.36f, 0.24f, 0f), new(side * 0.31f, 0.36f, 0f)), default)
                .Add(Forms.Ball(0.045f, 0.08f, Paint.Pink, segments: 8), new(side * 0.31f, 0.33f, 0f));
        return octopus;
    }

    /// <summary>A crab on a piece of driftwood.</summary>
    public static Mesh Crab()
    {
        // The crab is built around its own height 0 and is lifted onto the wood at the end.
        Mesh crab = Forms.Ball(0.17f, 0.17f, Paint.Red, Paint.Orange, 14);
        foreach (float side in new[] { -1f, 1f })
        {
            // Three legs, each with a raised knee. The feet are 0.1 apart along z but the hips
            // only 0.08, so the legs spread towards the back.
            for (int i = 0; i < 3; i++)
                crab.Add(Solids.Rail(0.016f, Paint.Red, new(side * 0.12f, 0.07f, 0.08f - 0.08f * i), new(side * 0.23f, 0.1f, 0.08f - 0.09f * i),
                    new(side * 0.28f, -0.04f, 0.08f - 0.1f * i)), default);
            // The claw is a flat outline whose inward corner at (0, 0.05) makes the gap between
            // its two tips. Turning it by -60 degrees about x points the tips upwards. The orange
            // pole is the stalk under the eye.
            crab.Add(Solids.Stick(new(side * 0.12f, 0.08f, 0.08f), new(side * 0.25f, 0.18f, 0.12f), 0.024f, Paint.Red), default)
                .Add(new Mesh().Prism(0.07f, Paint.Red,
                    [new(-0.06f, 0f), new(-0.05f, 0.12f), new(0f, 0.05f), new(0.05f, 0.13f), new(0.06f, 0f), new(0f, -0.06f)], bevel: 0.02f),
                    new(side * 0.26f, 0.2f, 0.12f), new(-60f, 0f, side * -14f))
                .Add(Forms.Pole(0.012f, 0.08f, Paint.Orange), new(side * 0.05f, 0.14f, 0.1f));
        }

        // The eyes are added before the lift of 0.12, so they use the crab's own coordinates. The
        // wood is turned to lie along x; its top is at 0.1, just under the body. Its outline
        // starts and ends at radius 0, which closes the sawn ends.
        return new Mesh().Add(crab.Eyes(new(0.05f, 0.23f, 0.11f), 0.032f), new(0f, 0.12f, 0f))
            .Add(new Mesh().Lathe(10, (0f, -0.42f, Paint.PaleWood), (0.09f, -0.42f, Paint.PaleWood), (0.1f, -0.4f, Paint.DarkWood),
                (0.1f, 0.4f, Paint.Wood), (0.09f, 0.42f, Paint.PaleWood), (0f, 0.42f, Paint.PaleWood)), new(0f, 0f, 0f), new(0f, 0f, 90f))
            .Add(Forms.Pole(0.03f, 0.14f, Paint.DarkWood), new(-0.3f, 0.04f, 0f), new(0f, 0f, 30f));
    }

    public static Mesh Seal()
    {
        Color fur = Paint.Grey.Lighter();
        // The long ball is the back of the body. Turned by -96 degrees it points backwards and
        // slightly down, and ends near height 0.06 and z -0.48, where the fluke is attached.
        Mesh seal = Forms.Ball(0.15f, 0.3f, fur, segments: 14)
            .Add(Forms.Ball(0.11f, 0.5f, fur), new(0f, 0.11f, 0.02f), new(-96f, 0f, 0f))
            .Add(Forms.Ball(0.12f, 0.22f, fur), new(0f, 0.2f, 0.06f))
            .Add(Forms.Ball(0.065f, 0.1f, Paint.White), new(0f, 0.22f, 0.15f))
            .Add(Forms.Ball(0.024f, 0.035f, Paint.Ink, segments: 8), new(0f, 0.29f, 0.2f))
            .Add(Flippers(fur.Darker(0.15f), 0.2f), new(0f, 0.03f, 0.08f))
            .Add(Fluke(fur.Darker(0.15f), 0.14f), new(0f, 0.08f, -0.46f));
        return Floe(seal.Eyes(new(0.065f, 0.34f, 0.15f), 0.024f));
    }

    public static Mesh Penguin()
    {
        // Each white ball is smaller than the black one around it but moved forward, so it shows
        // only in front. For the chest, 0.045 + 0.125 reaches z 0.17, past the black 0.15. The
        // beak is a pole that narrows to radius 0.
        Mesh penguin = new Mesh()
            .Add(Forms.Ball(0.15f, 0.38f, Paint.Ink, segments: 14), new(0f, 0.02f, 0f))
            .Add(Forms.Ball(0.125f, 0.32f, Paint.White, segments: 14), new(0f, 0.03f, 0.045f))
            .Add(Forms.Ball(0.115f, 0.22f, Paint.Ink), new(0f, 0.31f, 0.01f))
            .Add(Forms.Ball(0.08f, 0.14f, Paint.White), new(0f, 0.33f, 0.055f))
            .Add(Forms.Pole(0.035f, 0.09f, Paint.Orange, 0f), new(0f, 0.39f, 0.12f), new(90f, 0f, 0f));
        foreach (float side in new[] { -1f, 1f })
            penguin.Add(Forms.Ball(0.06f, 0.05f, Paint.Orange, segments: 8), new(side * 0.07f, 0f, 0.08f))
                .Add(Forms.Ball(0.035f, 0.24f, Paint.Ink, segments: 8), new(side * 0.13f, 0.28f, 0f), new(0f, 0f, side * 145f));
        return Floe(penguin.Eyes(new(0.045f, 0.44f, 0.12f), 0.018f));
    }

    /// <summary>
    /// Puts an animal on floating ice, which reaches from -0.1 to 0.06. The snow starts at 0.055,
    /// slightly inside the ice, and ends at 0.085. The rider's height 0 goes to 0.08, so its lowest
    /// parts sink a little into the snow and leave no gap.
    /// </summary>
    private static Mesh Floe(Mesh rider) => new Mesh()
        .Add(new Mesh().Prism(0.16f, Paint.Ice,
            [new(-0.42f, -0.2f), new(-0.1f, -0.46f), new(0.34f, -0.36f), new(0.46f, 0.06f), new(0.16f, 0.36f), new(-0.3f, 0.3f)], 0.92f, 0.02f),
            new(0f, -0.1f, 0f))
        .Add(new Mesh().Prism(0.03f, Paint.White,
            [new(-0.38f, -0.18f), new(-0.1f, -0.42f), new(0.31f, -0.33f), new(0.42f, 0.05f), new(0.15f, 0.32f), new(-0.27f, 0.27f)], 0.96f),
            new(0f, 0.055f, 0f))
        .Add(rider, new(0f, 0.08f, 0f));

    /// <summary>Returns a body along z, with a belly that is visible below.</summary>
    private static Mesh Body(Color back, Color belly, float sink, params ReadOnlySpan<(float Radius, float Along)> outline)
    {
        // The belly is a second body, 0.92 times as thick and 0.94 times as long, lowered by sink.
        // It shows below only where sink is more than 0.08 times the radius. For the dolphin's
        // thickest part that is 0.012 against 0.035, so the white reaches 0.023 below the back.
        var upper = new (float, float, Color)[outline.Length];
        var lower = new (float, float, Color)[outline.Length];
        for (int i = 0; i < outline.Length; i++)
            (upper[i], lower[i]) = ((outline[i].Radius, outline[i].Along, back), (outline[i].Radius * 0.92f, outline[i].Along * 0.94f, belly));
        return new Mesh().Lathe(16, upper).Lying().Add(new Mesh().Lathe(16, lower).Lying(), new(0f, -sink, 0f));
    }

    /// <summary>Returns an upright fin. Its corners are given by their position along z and their height.</summary>
    private static Mesh Fin(Color color, params Vector2[] outline) => new Mesh().Add(Solids.Slab(0.04f, color, outline), default, new(0f, -90f, 0f));

    /// <summary>
    /// A flat tail whose halves mirror each other, so reach is half of its full width. The middle
    /// of the rear edge is further forward than the corners, which makes the notch.
    /// </summary>
    private static Mesh Fluke(Color color, float reach) =>
        new Mesh().Prism(0.04f, color,
            [new(0f, 0.1f), new(reach, -0.08f), new(reach * 0.8f, -0.16f), new(0f, -0.06f), new(-reach * 0.8f, -0.16f), new(-reach, -0.08f)],
            bevel: 0.012f);

    /// <summary>
    /// Each side is two flat, overlapping balls, the outer one smaller, lower and further back. The
    /// inner one begins at 0.64 times reach, so reach must be small enough to hide that edge in the
    /// body.
    /// </summary>
    private static Mesh Flippers(Color color, float reach)
    {
        Mesh both = new();
        foreach (float side in new[] { -1f, 1f })
            both.Add(Forms.Ball(reach * 0.36f, 0.04f, color, segments: 8), new(side * reach, 0f, -0.02f), new(0f, 0f, side * -14f))
                .Add(Forms.Ball(reach * 0.3f, 0.04f, color, segments: 8), new(side * reach * 1.4f, -0.02f, -0.06f), new(0f, 0f, side * -14f));
        return both;
    }
}
