namespace Kestrane.Ombrix;

/// <summary>Decorations that all popups of contests share.</summary>
internal static class Regatta
{
    public static void AddMedals(this Podium podium)
    {
        foreach ((NamePlate place, string medal) in podium.places.Zip(RankRow.Medals))
            place.face.Image(medal).Sized(84f, 84f).At(Spot.BottomRight, -30f, -14f);
    }

    /// <summary>Adds pennants across the top of the screen.</summary>
    public static void Pennants(this Rect root)
    {
        Rect place = root.BetweenRims(138f, 150f);
        for (int i = -2; i < 2; i++)
            place.Image("pennants").Sized(600f, 150f).At(Spot.Top, (i + 0.5f) * 600f).IgnoresPresses = true;
    }
}
