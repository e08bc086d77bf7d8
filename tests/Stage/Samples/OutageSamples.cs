/*
 * Fills the popups for a lost connection, damaged progress and a missing browser. The last two put
 * a layout, made by a Describe method from sample data, into a general popup.
 */
using Kestrane.Ombrix;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Stage;

internal static class OutageSamples
{
    [Sample("connectionLostPopup")]
    public static void Fill(ConnectionLostPopup popup) => popup.ShowNetwokError(lacksRoom: false, isKept: true);

    /// <summary>
    /// The saved moment is fixed, but the layout also gets the system clock, so its contents may
    /// depend on when the sample runs. The action does nothing and completes at once.
    /// </summary>
    [Sample("damagedProgressPopup")]
    public static void FillDamaged(PopUp popup) => popup.Render(
        null, DamagedProgressLayout.Describe(
            new("", new DateTimeOffset(2026, 9, 23, 18, 40, 0, TimeSpan.Zero), () => Task.CompletedTask, new IOException()), TimeProvider.System),
        "Continue from there", null).Forget("Filling a sample");

    /// <summary>
    /// The address is only parsed and handed to the layout; nothing is opened here.
    /// </summary>
    [Sample("noBrowserPopup")]
    public static void FillAddress(PopUp popup) => popup.Render(
        null, NoBrowserLayout.Describe(new Uri("http://127.0.0.1:45123/pages/withdrawal.html?id=7&tf_15294389771805=A1B2C3D4E5F60718")), null, null)
        .Forget("Filling a sample");
}
