/*
 * Builds one currency's prize with two movers: one under the flight's name, and one under that
 * name plus "_many" that sends a whole shower. Both head for the child of the counter named like
 * the picture, or else for the counter's target.
 */
namespace Kestrane.Ombrix;

/// <summary>A currency that flashes up at its counter, or flies there.</summary>
internal sealed class GrantablePrizeLayout(string code, string flight, string picture, Counter counter, PrizeUi flights)
    : CanvasLayout<GrantablePrize>
{
    protected override void Build(Rect root, GrantablePrize prize)
    {
        root.Fill();
        (prize.prizeId, prize.particleId, prize.swarmParticleId) = (code, flight, flight + "_many");
        (prize.prizeUi, prize.counter) = (flights, counter);
        prize.effect = counter.Add(new BonusEffectLayout()).Hidden();

        // However little it is, the player should see it come.
        (prize.useEffect, prize.minAmountForEffect) = (true, 0);
        (prize.dupParticles, prize.useSwarmEffect) = (true, true);

        Transform target = counter.Transform.Find(picture) ?? counter.Target;
        AddFlight(prize.particleId, "coin");
        UiMove shower = AddFlight(prize.swarmParticleId, "coins");
        shower.poolManage.poolAbles[picture] = new ShowerLayout(picture, shower.movementTime);
        // Pictures of a shower start 0.04 s apart, so the twelfth arrives 0.44 s after the first;
        // these 0.48 s cover that.
        shower.timeToDistroyAfterMoveEnd = ShowerLayout.SECONDS_BETWEEN_ENDS;

        UiMove AddFlight(string id, string sound)
        {
            UiMove mover = flights.Add(new UiMoveLayout(picture, sound));
            (mover.id, mover.destination) = (id, target);
            flights.Add(mover);
            return mover;
        }
    }
}
