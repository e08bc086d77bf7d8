namespace Kestrane.Ombrix;

/// <summary>Tells players where to find more of a currency for which there is no popup.</summary>
internal static class Shortages
{
    public static string Describe(string currency) => "Not enough yet. " + currency switch
    {
        Currencies.BLUE_STARS => "Cards that come twice bring more.",
        Currencies.ANIMAL_TOKENS => "The harvest bar brings more.",
        _ => "There is more on pillars and in gifts.",
    };
}
