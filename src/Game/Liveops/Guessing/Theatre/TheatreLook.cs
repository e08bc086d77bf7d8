namespace Kestrane.Ombrix;

/// <summary>What the raccoon's theatre is dressed in.</summary>
/// <param name="Cloth">Of the house and the table: the event's colour.</param>
internal sealed record TheatreLook(Color Cloth)
{
    private static readonly Color wine = new(206, 50, 78), silk = new(66, 46, 112);

    /// <summary>For few, and seldom.</summary>
    private static readonly TheatreLook golden = new(new Color(46, 38, 96))
    {
        Velvet = new Color(232, 164, 34),
        Hat = TheatreForms.Hat(new Color(250, 244, 232), Paint.Gold),
        Bow = TheatreForms.Bow(Paint.Gold),
    };

    /// <summary>Of the curtain.</summary>
    public Color Velvet { get; init; } = wine;

    /// <summary>On the table, and on the raccoon's head.</summary>
    public Mesh Hat { get; init; } = PlainHat;
    public Mesh Bow { get; init; } = PlainBow;

    private static Mesh PlainHat => field ??= TheatreForms.Hat(silk, wine);
    private static Mesh PlainBow => field ??= TheatreForms.Bow(wine);

    /// <param name="usual">Of the event.</param>
    /// <param name="background">Takes the place of the cloth, if it is a colour as web pages write it.</param>
    public static TheatreLook Of(TheatreLook usual, bool isVip, string background)
    {
        TheatreLook look = isVip ? golden : usual;
        return WebColors.Read(background) is { } cloth ? look with { Cloth = cloth } : look;
    }
}
