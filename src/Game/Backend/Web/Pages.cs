using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Opens the server's web pages, such as help and terms, in the browser.</summary>
internal static class Pages
{
    public static void ShowOdds(this ILinks links, Client client, Popups popups) =>
        links.ShowPage(new Uri(client.Address, Catalog.PROBABILITIES_INFO_URL), popups).Forget("Showing the odds");

    public static void ShowCardOdds(this ILinks links, Client client, Popups popups) =>
        links.ShowPage(new Uri(client.Address, Catalog.CARD_PROBABILITIES_INFO_URL), popups).Forget("Showing how likely cards are");

    /// <summary>Opens a page. Shows its address where no browser has opened it for sure.</summary>
    public static async Task ShowPage(this ILinks links, Uri address, Popups popups)
    {
        if (await popups.WithLoader(links.Show(address)) || await popups.FindAsync(NoBrowserLayout.ID) is not { } popup)
            return;

        await popup.Render(null, NoBrowserLayout.Describe(address), null, null);
        if (!popups.OpenPopups.Contains(popup))
            popups.ForceOpen(popup);
    }
}
