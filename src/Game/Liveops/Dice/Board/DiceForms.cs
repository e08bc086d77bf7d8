namespace Kestrane.Ombrix;

/// <summary>The meshes of the picnic.</summary>
internal static class DiceForms
{
    public const float TILE_HEIGHT = 0.24f;

    private static readonly Color blush = new(255, 168, 170), cream = new(255, 246, 227), lawn = new(98, 182, 74), gold = new(250, 172, 36);

    private static readonly Mesh berry = new Mesh().Lathe(
        10, (0f, 0f, Paint.Cherry.Darker()), (0.07f, 0.08f, Paint.Cherry), (0.1f, 0.17f, Paint.Cherry),
        (0.05f, 0.22f, Paint.Leaf), (0f, 0.23f, Paint.Leaf));

    /// <summary>The tiles by prize, each in its own colour. They are cached, because many tiles look the same.</summary>
    private static readonly Dictionary<string, Mesh> tiles = new()
    {
        [""] = Tile(Paint.Cream),
        [Currencies.DICE_BERRIES] = Tile(new Color(255, 122, 138)),
        [Currencies.COINS] = Tile(Paint.Yellow),
        [Currencies.STEPS] = Tile(Paint.Orange),
        [Currencies.DICE_THROWS] = Tile(Paint.Sky),
        [Currencies.GEMS] = Tile(new Color(150, 130, 250)),
        ["gift"] = Tile(Paint.Mint),
    };

    /// <summary>What the player's animal wears on the golden board, in place of its helmet.</summary>
    public static Mesh Crown { get; } = new Mesh().Lathe(
            24, (0.2f, 0f, Paint.Yellow), (0.28f, 0f, Paint.Yellow), (0.28f, 0.12f, Paint.Light), (0.23f, 0.12f, Paint.Yellow),
            (0.22f, 0.05f, Paint.Red), (0f, 0.1f, Paint.Red))
        .Around(Solids.Drum(0.075f, 0.13f, Paint.Yellow, top: 0.02f, segments: 8), 6, 0.25f, 0.1f)
        .Around(Forms.Ball(0.032f, 0.064f, Paint.Sky, segments: 8), 6, 0.26f, 0.21f);

    private static readonly (float X, float Z)[] lanterns = [(-4.2f, 5.75f), (-1.3f, 5.75f), (1.3f, 5.75f), (4.2f, 5.75f)];

    private static readonly Mesh goldenTile = Tile(gold, gold.Lighter(0.6f));

    /// <summary>For tiles without a prize.</summary>
    public static Mesh Daisies { get; } = new Mesh()
        .Add(Plants.Flower(Paint.White, 0.1f), new(-0.2f, 0f, -0.1f), default, 2f)
        .Add(Plants.Flower(Paint.Pink, 0.08f), new(0.2f, 0f, 0.16f), default, 2f);

    /// <summary>The shining rim under the tile to which the dice lead.</summary>
    public static Mesh Goal { get; } = Solids.Block(1.38f, 0.14f, 1.38f, Paint.Light, 0.06f);

    public static bool HasTile(string prize) => tiles.ContainsKey(prize);

    public static Mesh TileFor(string prize, bool isGolden) => isGolden ? goldenTile : tiles.GetValueOrDefault(prize) ?? tiles["gift"];

    /// <summary>The lawn by the sea, with everything that doesn't move.</summary>
    public static Mesh Meadow() => Land.Board(10.2f, 12.4f, 1.7f, lawn)
        .Add(Plants.Bush(0.9f), new(-2.6f, 0f, 5.7f)).Add(Plants.Bush(0.8f, Paint.Pink), new(2.7f, 0f, 5.7f))
        .Add(Land.Patch(1.2f, lawn.Lighter(0.12f)), new(-1.9f, 0f, 2.4f)).Add(Land.Patch(1.2f, lawn.Lighter(0.12f)), new(1.9f, 0f, 2.4f))
        .Add(Basket(), new(-2f, 0.06f, 0.45f), new(0f, 30f, 0f)).Add(Plate(), new(1.9f, 0.06f, 0.6f)).Add(Plate(), new(-2f, 0.06f, -3.1f))
        .Add(Plate(), new(2f, 0.06f, -3f));

    /// <summary>A chequered blanket. Its middle stays empty, because the dice fall there.</summary>
    public static Mesh Blanket()
    {
        const int SQUARES = 11;
        const float SIZE = 0.46f;
        Mesh blanket = Solids.Block(SQUARES * SIZE + 0.16f, 0.06f, SQUARES * SIZE + 0.16f, cream, 0.03f);
        for (int i = 0; i < SQUARES * SQUARES; i++)
        {
            (int x, int z) = (i % SQUARES, i / SQUARES);
            Color color = (x % 2 + z % 2) switch { 2 => cream, 1 => blush, _ => Paint.Cherry };
            blanket.Add(new Mesh().Box(new(SIZE, 0.02f, SIZE), 0f, color), new((x - 5) * SIZE, 0.07f, (z - 5) * SIZE));
        }

        return blanket;
    }

    public static Mesh Cake()
    {
        Mesh cake = new Mesh().Lathe(
            32, (0.5f, 0f, Paint.White), (0.16f, 0.1f, Paint.White), (0.16f, 0.3f, Paint.White), (1.3f, 0.36f, Paint.White),
            (1.3f, 0.42f, cream), (0f, 0.42f, cream));
        float y = 0.42f;
        (float, float, Color)[] tiers = [(1.05f, 0.6f, blush), (0.72f, 0.52f, cream), (0.42f, 0.44f, blush)];
        foreach ((float radius, float height, Color dough) in tiers)
        {
            cake.Add(Solids.Drum(radius, height, dough), new(0f, y, 0f));
            y += height;
            cake.Around(Forms.Ball(0.12f, 0.3f, Paint.White, segments: 8), (int)(radius * 18f), radius - 0.03f, y - 0.3f)
                .Add(Solids.Drum(radius + 0.05f, 0.08f, Paint.White), new(0f, y - 0.05f, 0f))
                .Around(berry, (int)(radius * 12f), radius - 0.1f, y + 0.02f);
        }

        return cake.Add(Forms.Pole(0.05f, 0.4f, Paint.Sky), new(0f, y, 0f)).Add(Forms.Flame(0.28f), new(0f, y + 0.4f, 0f));
    }

    /// <summary>Lanterns for the evening, at the far end of the lawn: the glowing paper, and the poles.</summary>
    public static (Mesh Paper, Mesh Poles) Lanterns()
    {
        Mesh lantern = new Mesh().Lathe(
            12, (0.12f, 0f, Paint.Orange), (0.26f, 0.1f, Paint.Light), (0.29f, 0.23f, Paint.Yellow),
            (0.26f, 0.36f, Paint.Light), (0.12f, 0.46f, Paint.Orange));
        Mesh paper = new(), poles = new();
        Mesh pole = Forms.Pole(0.045f, 0.7f, Paint.Wood).Add(Solids.Drum(0.12f, 0.05f, Paint.Red, segments: 10), new(0f, 0.68f, 0f))
            .Add(Solids.Drum(0.1f, 0.05f, Paint.Red, segments: 10), new(0f, 1.14f, 0f));
        foreach ((float x, float z) in lanterns)
        {
            paper.Add(lantern, new(x, 0.7f, z));
            poles.Add(pole, new(x, 0f, z));
        }

        return (paper, poles);
    }

    private static Mesh Tile(Color color, Color? rim = null) => Solids.Block(1.1f, TILE_HEIGHT - 0.04f, 1.1f, color.Darker(0.2f), 0.08f)
        .Add(Solids.Block(1.08f, 0.08f, 1.08f, rim ?? Color.White, 0.04f), new(0f, TILE_HEIGHT - 0.1f, 0f))
        .Add(Solids.Block(0.94f, 0.08f, 0.94f, color.Lighter(0.12f), 0.04f), new(0f, TILE_HEIGHT - 0.07f, 0f));

    private static Mesh Basket() => Solids.Drum(0.42f, 0.4f, Paint.Wood, 0.52f, 20).Add(Solids.Drum(0.55f, 0.08f, Paint.PaleWood), new(0f, 0.36f, 0f))
        .Add(Solids.Hoop(0.46f, 0.045f, Paint.PaleWood), new(0f, -0.04f, 0f)).Around(Forms.Ball(0.13f, 0.24f, Paint.Red), 5, 0.26f, 0.38f);

    private static Mesh Plate() => new Mesh()
        .Lathe(24, (0.3f, 0f, Paint.White), (0.46f, 0.06f, Paint.White), (0.3f, 0.04f, Paint.Ice), (0f, 0.04f, Paint.Ice))
        .Around(berry, 3, 0.12f, 0.04f);
}
