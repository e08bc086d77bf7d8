/*
 * Describes a building site with nothing to build: Buildings and Feast are empty, so the crane,
 * scaffold, brick block and material piles are placed straight into Ground. Pile is used both for
 * the stacks on the ground and for the load hanging from the crane.
 */
namespace Kestrane.Ombrix;

/// <summary>The island that the player sees after the last one. The next one is still under construction.</summary>
[Asset("Islands/IslandLast")]
internal sealed class LastIsland() : IslandLayout(Plan)
{
    private static IslandPlan Plan() => new()
    {
        Ground = Land.Ground(Paint.Sand, Paint.Soil, Paint.Grass)
            .Add(Land.Patch(2f, Paint.Soil.Lighter(0.2f), 0.03f), new(0f, 0f, 0.4f))
            .Add(Crane(), new(0.6f, 0f, 1f)).Add(Sites.Scaffold(1f, 1.4f), new(-1.1f, 0f, 0.6f))
            .Add(Solids.Block(1.6f, 0.7f, 1.6f, Paint.Brick), new(-1.1f, 0f, 0.6f))
            .Add(Pile(Paint.PaleWood), new(1.5f, 0f, -1.4f)).Add(Pile(Paint.Brick), new(-1.5f, 0f, -1.9f), new(0f, 30f, 0f))
            .Edge(Plants.Tree(), 300f).Edge(Plants.Tree(), 62f).Edge(Plants.Bush(), 108f).Edge(Plants.Rock(0.6f), 250f),
        Feast = new Mesh(),
        Buildings = [],
        Life = ["seagull", "boat", "dolphin"]
    };

    private static Mesh Pile(Color color)
    {
        Mesh pile = new();
        // Three layers of three planks: i / 3 picks the layer and i % 3 the place in it. Plank 7
        // lies in layer 2 at y 0.26, in the middle at z 0.
        for (int i = 0; i < 9; i++)
            pile.Add(Solids.Block(0.9f, 0.13f, 0.22f, i % 2 == 0 ? color : color.Darker(0.08f)),
                new(0f, i / 3 * 0.13f, -0.24f + i % 3 * 0.24f));
        return pile;
    }

    private static Mesh Crane()
    {
        Mesh crane = Solids.Block(0.8f, 0.2f, 0.8f, Paint.Stone)
            .Add(Solids.Block(0.4f, 0.4f, 0.4f, Paint.Red), new(0.05f, 2.7f, -0.2f));
        foreach ((int x, int z) in ((int, int)[])[(-1, -1), (1, -1), (1, 1), (-1, 1)])
            crane.Add(Forms.Pole(0.04f, 3f, Paint.Yellow), new(x * 0.18f, 0f, z * 0.18f));
        // Seven braces start at 0.3 to 2.7; the last ends at 3.06, inside the jib.
        for (float at = 0.3f; at < 2.8f; at += 0.4f)
            crane.Add(Solids.Stick(new(-0.18f, at, -0.18f), new(0.18f, at + 0.36f, -0.18f), 0.025f, Paint.Yellow), default);
        // The jib spans x -2.2 to 0.8, so cable and load at -1.8 hang near one end, opposite the
        // counterweight at 0.7.
        return crane.Add(Solids.Block(3f, 0.14f, 0.24f, Paint.Yellow), new(-0.7f, 3f, 0f))
            .Add(Solids.Block(0.4f, 0.4f, 0.4f, Paint.Slate), new(0.7f, 2.8f, 0f))
            .Add(Forms.Pole(0.015f, 1.3f, Paint.Ink), new(-1.8f, 1.74f, 0f))
            .Add(Pile(Paint.PaleWood), new(-1.8f, 1.4f, 0f), default, 0.7f);
    }
}
