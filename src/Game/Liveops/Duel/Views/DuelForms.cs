namespace Kestrane.Ombrix;

/// <summary>Pictures of a duel, made from the meshes of the board.</summary>
internal static class DuelForms
{
    private static readonly Color own = new(46, 155, 230), other = new(240, 86, 60);

    public static Picture Pillar { get; } = Picture.Of(
        new Mesh().Add(Pillars.Top(Paint.Leaf, Paint.Grass, Paint.White, Paint.Yellow).Drips(Paint.Leaf, Paint.Grass), new(0f, 1.5f, 0f))
            .Add(Pillars.Drum(Paint.Stone.Darker(0.12f), Paint.Stone, Paint.Cream), new(0f, 1.5f, 0f)), 0f);

    public static Picture OwnPlank { get; } = Picture.Of(Plank(own), 0f);
    public static Picture OtherPlank { get; } = Picture.Of(Plank(other), 0f);

    public static Picture Flag { get; } = Picture.Of(Finish(), 0f);

    /// <summary>The picture for each win of a streak.</summary>
    public static Picture Step { get; } = Picture.Of(Board(Paint.PaleWood, Paint.Slate), 0f);
    public static Picture MissingStep { get; } = Picture.Of(Board(new Color(226, 200, 164), new Color(206, 178, 140)), 0f);

    /// <summary>A plank of a bridge, with a rail in its builder's colour.</summary>
    private static Mesh Plank(Color rail) => Solids.Block(0.34f, 0.1f, 1.1f, Paint.PaleWood, 0.03f)
        .Add(Solids.Block(0.36f, 0.16f, 0.14f, rail), new(0f, 0.02f, -0.56f)).Add(Solids.Block(0.36f, 0.16f, 0.14f, rail), new(0f, 0.02f, 0.56f));

    private static Mesh Board(Color wood, Color nail) => Solids.Block(1.9f, 1.06f, 0.16f, wood, 0.07f)
        .Add(Forms.Ball(0.05f, 0.1f, nail), new(-0.8f, 0.84f, -0.08f)).Add(Forms.Ball(0.05f, 0.1f, nail), new(0.8f, 0.84f, -0.08f));

    private static Mesh Finish()
    {
        const int COLUMNS = 6, ROWS = 4;
        const float SQUARE = 0.17f;
        Mesh flag = Forms.Pole(0.05f, 2f, Paint.Red).Add(Forms.Ball(0.09f, 0.18f, Paint.Gold), new(0f, 1.94f, 0f));
        for (int i = 0; i < COLUMNS * ROWS; i++)
        {
            (int x, int y) = (i % COLUMNS, i / COLUMNS);
            flag.Add(
                new Mesh().Box(new(SQUARE, SQUARE, 0.05f), 0f, (x + y) % 2 == 0 ? Paint.White : Paint.Ink),
                new(0.12f + x * SQUARE, 1.86f - y * SQUARE + 0.05f * MathF.Sin(x * 1.2f), 0.06f * MathF.Sin(x * 1.2f)));
        }

        return flag;
    }
}
