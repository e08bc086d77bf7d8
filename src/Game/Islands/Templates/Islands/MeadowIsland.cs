/*
 * Builds the meadow island's plan and the five buildings it lists. Plan is internal, unlike the
 * private mesh builders, because other island classes pass it to IslandLayout as their own layout.
 * It sets no sky, sun or haze colours, so whatever IslandPlan starts with applies.
 */
namespace Kestrane.Ombrix;

[Asset("Islands/Meadow")]
internal sealed class MeadowIsland() : IslandLayout(Plan)
{
    internal static IslandPlan Plan() => new()
    {
        Ground = Land.Ground(Paint.Sand, Paint.Grass.Darker(), Paint.Grass)
            .Add(Land.Path(Paint.Sand, new(0f, -3.6f), new(0f, -1.4f), new(-0.1f, 0.9f)), default)
            .Edge(Plants.Tree(), 310f).Edge(Plants.Tree(Paint.Grass.Darker()), 45f).Edge(Plants.Bush(), 108f)
            .Edge(Plants.Rock(0.5f), 250f),
        Feast = new Mesh().Rim(Plants.Flower(Paint.Pink, 0.34f), 16).Rim(Plants.Flower(Paint.White, 0.3f), 16, 0.5f),
        Buildings =
        [
            new(Tent(), 15f), new(Flowers()), new(Hut(), 12f), new(Fountain()), new(Farmhouse(), -6f)
        ],
        Life = ["butterfly", "duck", "seagull"]
    };

    private static Mesh Tent() => new Mesh()
        .Add(Houses.Gable(1.3f, 1f, 1.3f, Paint.Orange, Paint.Cream), default)
        .Add(Solids.Slab(0.06f, Paint.DarkWood, new(-0.24f, 0f), new(0.24f, 0f), new(0f, 0.66f)), new Vector3(0f, 0f, -0.66f))
        .Add(Houses.Flag(0.5f, Paint.Red), new Vector3(0f, 1f, 0.3f));

    private static Mesh Flowers()
    {
        Mesh bed = Solids.Block(1.5f, 0.18f, 1.1f, Paint.PaleWood)
            .Add(Solids.Block(1.36f, 0.06f, 0.96f, Paint.Soil), new Vector3(0f, 0.15f, 0f));
        Color[] colors = [Paint.Pink, Paint.Yellow, Paint.White, Paint.Red, Paint.Purple];
        // Five flowers per row in four rows, and since colour and column both use i % 5, each
        // column has one colour. Flower 7 is white, at x 0 and z -0.12.
        for (int i = 0; i < 20; i++)
            bed.Add(Plants.Flower(colors[i % 5], 0.3f), new Vector3(-0.54f + i % 5 * 0.27f, 0.19f, -0.36f + i / 5 * 0.24f));
        return bed;
    }

    private static Mesh Hut() => Houses.House(1.3f, 0.8f, 1.1f, Paint.Cream, Paint.Red)
        .Add(Houses.Door(Paint.Teal), new Vector3(-0.2f, 0f, -0.57f)).Add(Houses.Window(), new Vector3(0.36f, 0.34f, -0.57f))
        .Add(Houses.Chimney(0.5f), new Vector3(0.4f, 1.1f, 0.1f));

    /// <summary>
    /// Both profiles run from the outer foot up and then in to radius 0, which closes the water
    /// surface. The basin's water lies at 0.16, below its 0.26 rim.
    /// </summary>
    private static Mesh Fountain() => new Mesh()
        .Lathe(28, (0.85f, 0f, Paint.Stone), (0.85f, 0.26f, Paint.Stone.Lighter()), (0.72f, 0.26f, Paint.Stone.Lighter()),
        (0.72f, 0.16f, Paint.Water), (0f, 0.16f, Paint.Water))
        .Lathe(16, (0.12f, 0.1f, Paint.Stone), (0.1f, 0.7f, Paint.Stone), (0.42f, 0.82f, Paint.Stone.Lighter()),
        (0.36f, 0.84f, Paint.Water), (0f, 0.86f, Paint.Water))
        .Add(Forms.Ball(0.13f, 0.4f, Paint.Water, Paint.White), new Vector3(0f, 0.84f, 0f));

    /// <summary>
    /// The wing starts at x 0.65, inside the main house's half width of 1, so the two join without
    /// a gap.
    /// </summary>
    private static Mesh Farmhouse() => Houses.House(2f, 1.1f, 1.4f, Paint.White, Paint.Blue, 0.8f)
        .Add(Houses.House(0.9f, 0.8f, 0.9f, Paint.Cream, Paint.Blue, 0.5f), new Vector3(1.1f, 0f, -0.5f))
        .Add(Houses.Door(Paint.Red, 0.36f, 0.62f), new Vector3(-0.1f, 0f, -0.72f))
        .Add(Houses.Window(), new Vector3(-0.64f, 0.42f, -0.72f)).Add(Houses.Chimney(0.6f), new Vector3(-0.6f, 1.5f, 0.2f));
}
