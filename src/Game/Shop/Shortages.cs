namespace Kestrane.Ombrix;

/// <summary>Tells players why they got nothing, and where to find more of a currency, when no popup does: in lite mode none opens.</summary>
internal static class Shortages
{
    /// <summary>The answer to a refused purchase.</summary>
    public const string FAILED = "That didn't work. Please try again!";

    /// <summary>Shows the words in a bubble at the price.</summary>
    public static void Tell(this Component price, string words)
    {
        PrizeTooltip hint = price.WithOne<PrizeTooltip>();
        hint.Render(new() { [Tooltip.WORDS] = words }, takesPresses: false);
        hint.Open();
    }

    public static string Describe(string currency) => "Not enough yet. " + currency switch
    {
        Currencies.BLUE_STARS => "Cards that come twice bring more.",
        _ => "There is more on pillars and in gifts.",
    };
}
