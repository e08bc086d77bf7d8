namespace Kestrane.Ombrix;

/// <summary>The light over the river, and the colours of its plants. They change on the way, as the day goes by.</summary>
/// <param name="Leaf">The colour of the leaves on which the player stands.</param>
internal sealed record RiverLook(SkyLook Light, Color Meadow, Color Moss, Color Blossom, Color Tree, Color Leaf, Color Reed)
{
    public static readonly RiverLook Morning = new(
        Skies.Day with
        {
            Sea = new Color(12, 128, 150),
            Shallows = new Color(44, 190, 176),
            Haze = new Color(206, 240, 214),
            Shade = new Color(150, 186, 206),
        },
        new(122, 190, 78), new(70, 142, 80), new(255, 138, 192), Paint.Leaf, new(72, 188, 96), new(166, 216, 84));

    public static readonly RiverLook Evening = new(
        Skies.Dusk with
        {
            Sea = new Color(26, 104, 156),
            Shallows = new Color(96, 186, 196),
            Haze = new Color(255, 206, 158),
            Shade = new Color(196, 152, 176),
        },
        new(186, 190, 92), new(142, 122, 66), new(240, 104, 52), new(226, 166, 52), new(140, 196, 82), new(228, 202, 116));

    public static readonly RiverLook Night = new(
        Skies.Night with
        {
            Sea = new Color(20, 44, 104),
            Shallows = new Color(58, 132, 190),
            Haze = new Color(66, 84, 160),
            Shade = new Color(112, 126, 204),
        },
        new(78, 146, 138), new(48, 98, 118), new(196, 140, 250), new(58, 130, 126), new(84, 196, 168), new(140, 206, 190));
}
