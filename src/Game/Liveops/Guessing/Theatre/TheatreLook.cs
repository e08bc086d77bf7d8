namespace Kestrane.Ombrix;

/// <summary>The colours of the raccoon's theatre.</summary>
/// <param name="Cloth">The colour of the house and the table, which is the event's.</param>
internal sealed record TheatreLook(Color Cloth)
{
    private static readonly Color wine = new(206, 50, 78), silk = new(66, 46, 112);

    /// <summary>The look of VIP games.</summary>
    private static TheatreLook Golden => field ??= new(new Color(46, 38, 96))
    {
        Curtain = TheatreForms.Curtain(new Color(232, 164, 34)),
        Hat = TheatreForms.Hat(new Color(250, 244, 232), Paint.Gold),
        Bow = TheatreForms.Bow(Paint.Gold),
    };

    public Mesh Curtain { get; init; } = TheatreForms.WineCurtain;

    /// <summary>The hats on the table, and the raccoon's.</summary>
    public Mesh Hat { get; init; } = PlainHat;
    public Mesh Bow { get; init; } = PlainBow;

    private static Mesh PlainHat => field ??= TheatreForms.Hat(silk, wine);
    private static Mesh PlainBow => field ??= TheatreForms.Bow(wine);

    /// <param name="usual">The event's own look.</param>
    /// <param name="background">Replaces the cloth's colour, if it is a valid web colour.</param>
    public static TheatreLook Of(TheatreLook usual, bool isVip, string background)
    {
        TheatreLook look = isVip ? Golden : usual;
        return WebColors.Read(background) is { } cloth ? look with { Cloth = cloth } : look;
    }
}
