using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Pages of the backend, such as help and terms, in the player's browser.</summary>
internal static class Pages
{
    /// <summary>How likely it is to win, in all games of luck.</summary>
    public static void ShowOdds(this ILinks links, Client client, Popups popups) =>
        links.ShowPage(new Uri(client.Address, Catalog.PROBABILITIES_INFO_URL), popups).Forget("Showing the odds");

    /// <summary>How likely each card is in a pack.</summary>
    public static void ShowCardOdds(this ILinks links, Client client, Popups popups) =>
        links.ShowPage(new Uri(client.Address, Catalog.CARD_PROBABILITIES_INFO_URL), popups).Forget("Showing how likely cards are");

    /// <summary>Where no browser is installed, the player gets the address.</summary>
    public static async Task ShowPage(this ILinks links, Uri address, Popups popups)
    {
        if (await links.Show(address) || await popups.FindAsync(NoBrowserLayout.ID) is not { } popup)
            return;

        await popup.Render(null, NoBrowserLayout.Describe(address), null, null);
        if (!popups.OpenPopups.Contains(popup))
            popups.ForceOpen(popup);
    }
}
