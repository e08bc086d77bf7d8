using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>The things and tools of a board: sand, balloons or rock.</summary>
/// <param name="Board">The server's name for the board.</param>
/// <param name="Dye">The event's colour.</param>
internal sealed record TreasureLook(string Board, string SceneId, string Dye, string Title, string Tool)
{
    private static readonly Color[] colors =
        [Paint.Red, Paint.Yellow, Paint.Sky, Paint.Purple, Paint.Mint, Paint.Orange, Paint.Rose, Paint.Leaf, Paint.Blue];

    public static readonly TreasureLook Sand = new(FortuneChase.SAND, "Minigame-FortuneChase", "Dig", "Treasure dig", "shovel")
    {
        Goal = "Dig for the treasure! It lies under one of the castles.",
        Knock = "thump",
        Blade = new Vector2(-0.25f, -0.27f),
        Grip = new Vector2(0.31f, 0.34f),
        Stroke = new Vector2(14f, 0.34f),
        Crumbs = Bursts.Crumbs with { Name = "Sand", Colors = [Paint.Sand, Paint.PaleWood, Paint.Wood] },
        Island = TreasureForms.Beach,
        Field = TreasureForms.Field(1, Color.White),
        Grounds = [new(222, 164, 90), new(204, 128, 84), new(164, 94, 86)],
        Cover = place => TreasureForms.Castle(colors[place % colors.Length]),
        Hole = TreasureForms.SandHole,
    };

    public static readonly TreasureLook Balloons = new(FortuneChase.BALLOONS, "Minigame-PopinCraze", "Pop", "Balloon fair", "pin")
    {
        Goal = "Pop the balloons! One of them hides a treasure.",
        Knock = "pok",
        Blade = new Vector2(-0.38f, -0.42f),
        Grip = new Vector2(0.25f, 0.2f),
        Stroke = new Vector2(0f, 0.5f),
        Strokes = 1,
        Crumbs = Bursts.Paper,
        Island = TreasureForms.Fair,
        Field = TreasureForms.Field(13, new Color(232, 222, 236)),
        Grounds = [new(248, 158, 196), new(150, 170, 240), new(244, 180, 96)],
        Cover = place => TreasureForms.Balloon(colors[place % colors.Length]),
        Hole = TreasureForms.Scrap,
        Lean = 44f,
    };

    public static readonly TreasureLook Rock = new(FortuneChase.ROCK, "Minigame-ZezezeRovudiriz", "Mine", "Crystal mine", "pickaxe")
    {
        Goal = "Break the rocks! One of them hides a treasure.",
        Knock = "hammer",
        Blade = new Vector2(-0.46f, -0.14f),
        Grip = new Vector2(0.44f, -0.44f),
        Stroke = new Vector2(52f, 0f),
        Crumbs = Bursts.Crumbs with { Name = "Chips", Colors = [new(120, 134, 166), new(190, 200, 220)] },
        Island = TreasureForms.Mine,
        Lights = TreasureForms.MineLights,
        Field = TreasureForms.Field(7, new Color(240, 244, 250)),
        Grounds = [new(62, 104, 150), new(112, 82, 176), new(58, 78, 150)],
        Cover = TreasureForms.Boulder,
        Hole = TreasureForms.RockHole,
        Sky = Skies.Night with
        {
            Sun = new Color(255, 236, 214),
            Shade = new Color(170, 170, 240),
            Sea = new Color(20, 62, 122),
            Shallows = new Color(40, 132, 180),
        },
    };

    public required string Goal { get; init; }

    /// <summary>The sound of a stroke.</summary>
    public required string Knock { get; init; }

    /// <summary>Where the tool touches the place, and where it is held: measured from the middle of its picture, as shares of its size.</summary>
    public required Vector2 Blade { get; init; }
    public required Vector2 Grip { get; init; }

    /// <summary>How far the tool is drawn back: the angle about the hand, and the distance as a share of its size.</summary>
    public required Vector2 Stroke { get; init; }
    public int Strokes { get; init; } = 3;
    public required Burst Crumbs { get; init; }

    public required Func<Mesh> Island { get; init; }

    /// <summary>The parts of the board that glow.</summary>
    public Func<Mesh>? Lights { get; init; }
    public required Mesh Field { get; init; }

    /// <summary>The colours of the levels, from the top down.</summary>
    public required IReadOnlyList<Color> Grounds { get; init; }

    /// <summary>The cover of a place, by its index.</summary>
    public required Func<int, Mesh> Cover { get; init; }
    public required Mesh Hole { get; init; }

    /// <summary>How far the covers lean back, so that the camera above sees their fronts.</summary>
    public float Lean { get; init; }
    public SkyLook Sky { get; init; } = Skies.Day;

    public static TreasureLook Of(string board) => ((TreasureLook[])[Sand, Balloons, Rock]).First(look => look.Board == board);
}
