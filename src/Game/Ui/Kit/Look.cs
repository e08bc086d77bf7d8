namespace Kestrane.Ombrix;

/// <summary>The common style of all screens: colours, fonts and buttons by name. Sizes are in units of the 1080 x 1920 layout.</summary>
internal static class Look
{
    public static readonly Color Ink = new(18, 52, 92);
    public static readonly Color Brown = new(107, 63, 29);
    public static readonly Color Cream = new(255, 246, 227);
    public static readonly Color Gold = new(255, 214, 92);
    public static readonly Color Leaf = new(140, 226, 92);

    /// <summary>For the time of what ends within a day.</summary>
    public static readonly Color Amber = new(255, 184, 77);

    /// <summary>For characters that the player doesn't know yet: as a small picture, and as a large one in front of a light.</summary>
    public static readonly Color Unknown = new(6, 48, 56, 150), Silhouette = new(24, 58, 84);
    private static readonly Color rust = new(142, 62, 14);
    private static readonly Color moss = new(32, 96, 28);
    private static readonly Color slate = new(96, 106, 122);
    private static readonly Color harbour = new(58, 98, 146);
    private static readonly Color dusk = new(17, 10, 40, 158);

    public static readonly IReadOnlyList<Color> Confetti =
        [new(255, 99, 88), new(255, 201, 61), new(126, 214, 88), new(88, 178, 255), new(205, 132, 255)];

    /// <summary>For a single word in a great moment: "Perfect!".</summary>
    public static readonly TextStyle Shout = new("LilitaOne", 120f, Color.White) { Outline = rust, OutlineWidth = 8f };
    public static readonly TextStyle Title = new("LilitaOne", 72f, Color.White) { Outline = rust, OutlineWidth = 6f };
    public static readonly TextStyle Heading = new("LilitaOne", 56f, Color.White) { Outline = rust, OutlineWidth = 5f };

    /// <summary>For text on an event's colour.</summary>
    public static readonly TextStyle TitleOnColor = Title with { Outline = dusk };
    public static readonly TextStyle HeadingOnColor = Heading with { Outline = dusk };

    /// <summary>For important numbers, on the board and on counters.</summary>
    public static readonly TextStyle Number = new("LilitaOne", 46f, Color.White) { Outline = Ink, OutlineWidth = 4f };
    public static readonly TextStyle BigNumber = new("LilitaOne", 84f, Color.White) { Outline = Ink, OutlineWidth = 6f };

    /// <summary>For the number in a badge.</summary>
    public static readonly TextStyle Count = new("LilitaOne", 36f, Color.White);

    /// <summary>For captions below pictures, and remaining times.</summary>
    public static readonly TextStyle Caption = new("LilitaOne", 32f, Color.White) { Outline = Ink, OutlineWidth = 3f };

    /// <summary>For text in the world, where 100 units are a metre.</summary>
    public static readonly TextStyle BoardNumber = new("LilitaOne", 34f, Color.White) { Outline = Ink, OutlineWidth = 4f };
    public static readonly TextStyle BoardShout = new("LilitaOne", 62f, Color.White) { Outline = rust, OutlineWidth = 6f };

    /// <summary>For text on panels and cards.</summary>
    public static readonly TextStyle Body = new("Fredoka", 38f, Brown);
    public static readonly TextStyle Strong = new("FredokaBold", 40f, Brown);
    public static readonly TextStyle Small = new("Fredoka", 30f, Brown);

    /// <summary>For text on the sea and the sky.</summary>
    public static readonly TextStyle Hint = new("FredokaBold", 40f, Color.White) { Outline = Ink, OutlineWidth = 4f };

    /// <summary>For the main action.</summary>
    public static readonly ButtonStyle Orange = Wide("buttonOrange", rust);

    /// <summary>For going on or buying.</summary>
    public static readonly ButtonStyle Green = Wide("buttonGreen", moss);

    /// <summary>For information.</summary>
    public static readonly ButtonStyle Blue = Wide("buttonBlue", Ink);

    /// <summary>For declining. It is light, because a darker grey is for buttons that can't be pressed.</summary>
    public static readonly ButtonStyle Grey = Wide("buttonPale", slate) with { Text = new("LilitaOne", 50f, harbour), DisabledOutline = null };
    public static readonly ButtonStyle Red = Wide("buttonRed", new Color(120, 24, 24));

    public static readonly ButtonStyle Cross = new("buttonCross", Number) { Sound = "tapBack" };
    public static readonly ButtonStyle Plus = new("buttonPlus", Number) { Sound = "tap" };
    public static readonly ButtonStyle Menu = new("buttonMenu", Number) { Sound = "tap" };
    public static readonly ButtonStyle Info = new("buttonInfo", Number) { Sound = "tap" };
    public static readonly ButtonStyle Back = new("buttonBack", Number) { Sound = "tapBack" };
    public static readonly ButtonStyle Next = new("buttonNext", Number) { Sound = "tap" };

    private static ButtonStyle Wide(string picture, Color outline) =>
        new(picture, new TextStyle("LilitaOne", 50f, Color.White) { Outline = outline, OutlineWidth = 4f })
        {
            DisabledPicture = "buttonGrey",
            DisabledOutline = slate,
            Sound = "tap",
        };
}
