namespace Kestrane.Ombrix;

/// <summary>Tells players where to find more of a currency when no popup does: some have none, and in lite mode none opens.</summary>
internal static class Shortages
{
    public static void TellShortage(this Component price, string currency)
    {
        PrizeTooltip hint = price.WithOne<PrizeTooltip>();
        hint.Render(new() { [Tooltip.WORDS] = Describe(currency) }, takesPresses: false);
        hint.Open();
    }

    public static string Describe(string currency) => "Not enough yet. " + currency switch
    {
        Currencies.BLUE_STARS => "Cards that come twice bring more.",
        _ => "There is more on pillars and in gifts.",
    };
}
