namespace Kestrane.Ombrix;

/// <summary>The ways that prizes take to the balances of a screen. It lies over everything else there.</summary>
internal sealed class PrizeGranterLayout(TopPanel balances, Counter steps) : CanvasLayout<PrizeGranter>
{
    public const string SHIELDS = "shields";

    protected override void Build(Rect root, PrizeGranter granter)
    {
        root.Fill().Tagged("PrizeGrantManager");
        granter.prizeUi = root.With<PrizeUi>();
        granter.Add(Currencies.STEPS, "steps", "step", steps);
        granter.Add(Currencies.COINS, "coins", "coin", balances.coins);
        granter.Add(Currencies.GEMS, "gems", "gem", balances.gems);
        granter.Add(Currencies.STARS, "stars", "star", balances.stars);

        UiMove shields = granter.prizeUi.Add(new UiMoveLayout("shield"));
        shields.id = SHIELDS;
        granter.prizeUi.Add(shields);
        granter.shields = balances.shields;
    }
}
