namespace Kestrane.Rules;

/// <summary>The popups that offers can name. Game and server have to agree on what an offer's popup can show.</summary>
public static class OfferPopups
{
    /// <summary>The popups of offers whose sections are bought one by one. Any other name leads to the first one.</summary>
    public static readonly string[] OfSections =
        ["cratesPopup", "luckyCratesPopup", "seasonalOfferPopup", "animal_challenge_offer_popup", "tokenCratesPopup"];

    /// <summary>The popups of all other offers. Any other name leads to the first one.</summary>
    public static readonly string[] OfGoods =
    [
        "commercial", "heroOffer", "mes", "limitedOffer", "last_chance", "balloonOffer", "commercial_keep_playing",
        "commercial_keep_playing_lite_mode",
    ];

    private static readonly string[] withBar = ["luckyCratesPopup"];

    /// <summary>Whether the popup has a bar for the points of sections. Where there is none, points bring nothing.</summary>
    public static bool HasBar(string? popup) => withBar.Contains(popup);

    /// <summary>The section that describes the offer's bar, which is the first one with missions. Null if its popup has no bar.</summary>
    public static T? FindBar<T>(IEnumerable<T> offer) where T : class, IOfferSection =>
        offer.FirstOrDefault(section => section.Missions is { Count: > 0 }) is { } first && HasBar(first.PopupName) ? first : null;
}
