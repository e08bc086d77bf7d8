namespace Kestrane.Ombrix;

/// <summary>Decorations that all popups of contests share.</summary>
internal static class Regatta
{
    public static void AddMedals(this Podium podium)
    {
        foreach ((NamePlate place, string medal) in podium.places.Zip(RankRow.Medals))
            place.face.Image(medal).Sized(84f, 84f).At(Spot.BottomRight, -30f, -14f);
    }

    /// <summary>Adds pennants across the top of the widest window.</summary>
    public static void Pennants(this Rect root)
    {
        for (int i = -6; i < 6; i++)
            root.Image("pennants").Sized(600f, 150f).At(Spot.Top, (i + 0.5f) * 600f, 138f).IgnoresPresses = true;
    }
}
