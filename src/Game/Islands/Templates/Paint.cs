namespace Kestrane.Ombrix;

/// <summary>The colours that the buildings of all islands share, so that they have a common style.</summary>
internal static class Paint
{
    public static readonly Color White = new(255, 250, 240), Cream = new(255, 236, 200), Sand = new(248, 220, 160);
    public static readonly Color Grey = new(176, 178, 190), Stone = new(208, 198, 184), Slate = new(98, 108, 134),
        Ink = new(58, 54, 74);
    public static readonly Color Wood = new(214, 146, 84), DarkWood = new(148, 92, 54), PaleWood = new(244, 198, 132);
    public static readonly Color Red = new(236, 82, 72), Orange = new(255, 146, 56), Yellow = new(255, 208, 70),
        Gold = new(255, 190, 40);
    public static readonly Color Grass = new(122, 208, 72), Leaf = new(62, 172, 84), DarkLeaf = new(36, 130, 84),
        Mint = new(136, 226, 190);
    public static readonly Color Sky = new(112, 200, 250), Blue = new(56, 134, 232), Navy = new(44, 74, 150),
        Teal = new(34, 176, 180);
    public static readonly Color Purple = new(150, 98, 226), Pink = new(255, 138, 182), Rose = new(240, 90, 140),
        Brick = new(212, 104, 76), Cherry = new(232, 62, 78);
    public static readonly Color Snow = new(240, 250, 255), Ice = new(172, 226, 250), Water = new(70, 190, 240),
        Glass = new(150, 222, 250);
    public static readonly Color Lava = new(255, 110, 30), Ash = new(92, 80, 92), Soil = new(176, 120, 74),
        Light = new(255, 234, 140);

    public static Color Lighter(this Color color, float share = 0.3f) => Forms.Mix(color, Color.White, share);
    public static Color Darker(this Color color, float share = 0.25f) => Forms.Mix(color, new Color(40, 30, 70), share);
}
