namespace Kestrane.Ombrix;

/// <summary>The ways that prizes take to the balances of a screen. It lies over everything else there.</summary>
internal sealed class PrizeGranterLayout(TopPanel balances, Counter steps) : CanvasLayout<PrizeGranter>
{
    protected override void Build(Rect root, PrizeGranter granter)
    {
        root.Fill().Tagged("PrizeGrantManager");
        PrizeUi flights = root.With<PrizeUi>();

        granter.prizes =
        [
            Prize("ST", "steps", "step", steps),
            Prize("CN", "coins", "coin", balances.coins),
            Prize("GM", "gems", "gem", balances.gems),
            Prize("XP", "stars", "star", balances.stars),
        ];

        GrantablePrize Prize(string code, string flight, string picture, Counter counter)
        {
            GrantablePrize prize = root.Add<GrantablePrize>(code);
            (prize.prizeId, prize.particleId, prize.swarmParticleId) = (code, flight, flight + "_many");
            (prize.prizeUi, prize.counter) = (flights, counter);
            prize.effect = counter.Add(new BonusEffectLayout()).Hidden();

            // However little it is, the player should see it come.
            (prize.useEffect, prize.minAmountForEffect) = (true, 0);
            (prize.dupParticles, prize.useSwarmEffect) = (true, true);

            Transform? target = counter.Transform.Find(picture);
            UiMove single = AddFlight(prize.particleId, picture, target);
            UiMove shower = AddFlight(prize.swarmParticleId, picture, target);
            shower.poolManage.poolAbles[picture] = new ShowerLayout(picture, shower.movementTime);
            shower.timeToDistroyAfterMoveEnd = ShowerLayout.SECONDS_BETWEEN_ENDS;
            return prize;
        }

        UiMove AddFlight(string id, string picture, Transform? target)
        {
            UiMove flight = root.Add(new UiMoveLayout(picture));
            (flight.id, flight.destination) = (id, target);
            flights.particles.Add(flight);
            return flight;
        }
    }
}
