namespace Kestrane.Ombrix;

/// <summary>The flight of points to a bar, in an arc: a few points fly one by one, many as a shower. The bar itself counts them.</summary>
internal sealed class BarPointsLayout(string code, PrizeUi flights) : CanvasLayout<GrantablePrize>
{
    private const string PICTURE = "star";
    private const float SECONDS = 0.55f;

    /// <summary>How far the points swing out to the side, as a share of the distance.</summary>
    private const float ARC = 0.3f;

    protected override void Build(Rect root, GrantablePrize points)
    {
        root.Fill();
        (points.prizeId, points.particleId, points.swarmParticleId) = (code, "points_" + code, "points_" + code + "_many");
        (points.prizeUi, points.dupParticles, points.useSwarmEffect) = (flights, true, true);

        AddFlight(points.particleId, "coin");
        UiMove shower = AddFlight(points.swarmParticleId, "coins");
        shower.poolManage.poolAbles[PICTURE] = new ShowerLayout(PICTURE, shower.movementTime);
        shower.timeToDistroyAfterMoveEnd = ShowerLayout.SECONDS_BETWEEN_ENDS;
    }

    private UiMove AddFlight(string id, string sound)
    {
        UiMove flight = flights.Add(new UiMoveLayout(PICTURE, sound));
        (flight.id, flight.movementTime) = (id, SECONDS);
        flight.OnStartMoving.Add(() => flight.offset = FindBend((flight.destination ?? flight.Transform).Position - flight.Transform.Position));
        flights.Add(flight);
        return flight;
    }

    /// <summary>The arc's bend, relative to its end: halfway back, and to the side.</summary>
    private static Vector3 FindBend(Vector3 way) => new Vector3(way.Y, -way.X, 0f) * ARC - way * 0.5f;
}
