using Kestrane.Ombrix;
using Kestrane.Platform;

namespace Kestrane.Tarnhold;

/// <summary>Pages of the backend, such as help and terms, in the player's browser.</summary>
internal static class Pages
{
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
