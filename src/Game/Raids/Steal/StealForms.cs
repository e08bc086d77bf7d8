/*
 * Builds the meshes of the steal scene in code, from turned outlines, boxes and simple solids.
 * Methods that return a mesh make a new one per call and share nothing but the colours.
 * HeightOfDune gives Dune its profile and can also tell other code how high the sand lies, without
 * the ripples.
 */
namespace Kestrane.Ombrix;

/// <summary>The meshes of a steal: the beach where the opponent sleeps, and the sack for the coins.</summary>
internal static class StealForms
{
    private static readonly Color violet = new(108, 75, 201), night = new(84, 96, 170);
    private static readonly Color sand = new(206, 186, 194), wet = new(126, 112, 156);

    /// <summary>A dune in the sea, with ripples in its sand.</summary>
    public static Mesh Dune()
    {
        const int RINGS = 150;
        const float RADIUS = 12.6f, WAVE = 0.012f, WAVES_PER_METRE = 2.1f;
        var outline = new (float, float, Color)[RINGS + 1];
        for (int i = 0; i <= RINGS; i++)
        {
            // The outline runs from the rim inwards to the middle, where away is 0. Rings are 12.6
            // / 150 = 0.084 metres apart, so nearly six of them shape a ripple of 0.476 metres;
            // far fewer would lose the ripples.
            float away = RADIUS * (1f - i / (float)RINGS), height = HeightOfDune(away);
            float wave = WAVE * MathF.Sin(away * WAVES_PER_METRE * MathF.Tau);
            // The colour follows the height without the ripple: wet up to -0.4, dry from 0.1.
            outline[i] = (away, height + wave, Forms.Mix(wet, sand, Math.Clamp((height + 0.4f) / 0.5f, 0f, 1f)));
        }

        return new Mesh().Lathe(72, outline);
    }

    /// <summary>Returns the height of the dune at a distance from its middle.</summary>
    public static float HeightOfDune(float away) =>
        float.Lerp(3.2f, -1.1f, Curve.Smooth.At(Math.Clamp((away - 0.8f) / 11.6f, 0f, 1f)));

    /// <summary>A hammock with ropes that end at this distance from its middle. The ends of its cloth are at height 0.</summary>
    public static Mesh Hammock(float reach)
    {
        const int STRIPES = 18;
        const float LENGTH = 2.9f, DEPTH = 0.86f, SAG = 0.62f;
        Vector3 rim = new(0f, 0.16f, -DEPTH / 2f), hem = rim with { Y = 0f } / 2f;
        // The cloth hangs in a parabola. A share of -1 or 1 is an end at height 0, and 0 is the
        // middle, 0.62 lower.
        Vector3 Place(float share) => new(share * LENGTH / 2f, -SAG * (1f - share * share), 0f);

        Mesh hammock = new();
        for (int i = 0; i < STRIPES; i++)
        {
            Vector3 left = Place(2f * i / STRIPES - 1f), right = Place(2f * (i + 1) / STRIPES - 1f), way = right - left;
            Vector3 middle = (left + right) / 2f, tilt = new(0f, 0f, float.RadiansToDegrees(MathF.Atan2(way.Y, way.X)));
            // Two neighbouring slats share a colour, so 18 slats give nine stripes, with violet at
            // both ends.
            Color color = i / 2 % 2 == 0 ? violet : Paint.Cream;
            // The extra 0.02 makes neighbouring slats overlap, which closes the gaps where the
            // cloth bends. The second box is the raised edge: rim / 2 + hem comes to (0, 0.08,
            // -0.43), along the side with negative Z.
            hammock.Add(new Mesh().Box(new(way.Length() + 0.02f, 0.05f, DEPTH), 0.02f, color), middle, tilt)
                .Add(new Mesh().Box(new(way.Length() + 0.02f, 0.2f, 0.04f), 0.01f, color), middle + rim / 2f + hem, tilt)
                .Add(Solids.Stick(left + rim, right + rim, 0.05f, color.Lighter(0.2f)), default);
        }

        foreach (float side in (float[])[-1f, 1f])
            for (int i = -2; i <= 2; i++)
            {
                // Five ropes spread over the cloth's whole depth, from -0.43 to 0.43, and meet in
                // one point. The reach has to exceed 1.45, half the cloth's length, for them to
                // lead outwards.
                Vector3 end = Place(side) with { Z = i * DEPTH / 4f };
                hammock.Add(Solids.Stick(end, new(side * reach, 0.3f, 0f), 0.014f, Paint.Cream), default);
            }

        return hammock;
    }

    /// <summary>A full moon with a radius of one metre. Its material needs the full glow.</summary>
    public static Mesh Moon()
    {
        Color light = new(255, 250, 226), shade = new(236, 230, 214);
        Vector3 upright = new(-90f, 0f, 0f);
        Mesh moon = new Mesh().Add(Solids.Drum(1f, 0.02f, light, segments: 64), default, upright);
        // Z holds a crater's radius here. It is then replaced by -0.02, the thickness of the
        // moon's disc, so that the craters lie on its face and not inside it.
        foreach (Vector3 crater in (Vector3[])
            [new(-0.35f, 0.4f, 0.24f), new(0.3f, 0.15f, 0.16f), new(-0.1f, -0.3f, 0.2f), new(0.45f, -0.4f, 0.1f)])
            moon.Add(Solids.Drum(crater.Z, 0.02f, shade, segments: 28), crater with { Z = -0.02f }, upright);
        return moon;
    }

    /// <summary>
    /// The parts are stacked by their heights: the glass starts at 0.07 and the lid at 0.07 + 0.28
    /// = 0.35. A change to one height moves what is above it.
    /// </summary>
    public static Mesh Lantern() => Solids.Drum(0.17f, 0.07f, Paint.DarkWood)
        .Add(Solids.Drum(0.13f, 0.28f, new Color(255, 196, 90)), new(0f, 0.07f, 0f))
        .Add(Solids.Drum(0.18f, 0.12f, Paint.DarkWood, 0.06f), new(0f, 0.35f, 0f))
        .Add(Solids.Hoop(0.09f, 0.014f, Paint.Slate, 14), new(0f, 0.45f, 0f));

    public static Mesh Sack()
    {
        Color cloth = new(222, 170, 104), fold = cloth.Darker(0.18f);
        // The outline climbs from the bottom to the narrow neck, flares to 0.24, then dips back to
        // the axis at 0.8, which closes the opening. The yellow disc is 0.02 thicker than the gold
        // one, so it stands out from it.
        return new Mesh()
            .Lathe(
                22, (0f, 0f, fold), (0.3f, 0.01f, fold), (0.43f, 0.14f, cloth), (0.44f, 0.32f, cloth), (0.33f, 0.54f, cloth),
                (0.13f, 0.68f, fold), (0.12f, 0.72f, fold), (0.24f, 0.88f, cloth), (0.16f, 0.86f, fold),
                (0f, 0.8f, fold))
            .Add(new Mesh().Lathe(16, (0.14f, 0.66f, violet), (0.17f, 0.7f, violet), (0.14f, 0.74f, violet)), default)
            .Add(Solids.Drum(0.17f, 0.05f, Paint.Gold), new(0f, 0.4f, -0.38f), new(-68f, 0f, 0f))
            .Add(Solids.Drum(0.12f, 0.07f, Paint.Yellow), new(0f, 0.4f, -0.38f), new(-68f, 0f, 0f));
    }

    /// <summary>A tuft of dune grass.</summary>
    public static Mesh Tuft() => new Mesh().Around(Forms.Pole(0.03f, 0.42f, night.Lighter(0.1f), 0.004f), 7, 0.05f, 0f, 26f);
}
