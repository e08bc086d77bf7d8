/*
 * Fills the maintenance popup with a message and 1,499 seconds left, just under 25 minutes, and
 * without a way to close it.
 */
using Kestrane.Ombrix;

namespace Kestrane.Stage;

internal static class NetworkSamples
{
    [Sample("maintenancePopup")]
    public static void Fill(DynamicPopup popup) =>
        popup.Render(isCloseAvailable: false, "New islands are on their way. Come back in a little while!", remainingTimeInSeconds: 1499);
}
