namespace Kestrane.Ombrix;

internal static class BarPoints
{
    /// <summary>The name of the flight that carries a prize from the bar to the middle of the screen.</summary>
    public static string PrizeFlight(string code) => code + "PrizeFromBar";

    /// <summary>Lets points of that code fly to the bar, unless they have a counter of their own.</summary>
    /// <param name="images">The first one is the picture of the points.</param>
    public static void AddPoints(
        this PrizeGranter granter, string code, GaeBar bar, IReadOnlyList<Dictionary<string, object?>>? images)
    {
        GrantablePrize? points = granter.FindGrantablePrize(code);
        if (points == null)
            granter.prizes.Add(points = granter.Add(new BarPointsLayout(code, granter.prizeUi)));

        if (!granter.SceneObject.GetAllBelow<UiMove>().Any(flight => flight.Id == PrizeFlight(code)))
            granter.prizeUi.Add(granter.Add(new PrizeLeavingLayout(PrizeFlight(code))));

        foreach (bool isSwarm in (bool[])[false, true])
        {
            if (points.GetParticle(isSwarm) is not { } flight)
                continue;

            if (points.counter == null)
                flight.ChangeDestination(bar.AmountCounter.Target);
            if (images is { Count: > 0 })
                flight.ChangeImage(images).Forget("Changing the picture of points");
        }
    }
}
