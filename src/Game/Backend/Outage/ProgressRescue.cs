using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Lets the player decide when the start or the login finds that their islands are damaged.</summary>
internal static class ProgressRescue
{
    /// <param name="step">Repeated after the player has agreed to restore the copy.</param>
    public static async Task<T> Run<T>(Func<Task<T>> step, Popups popups)
    {
        while (true)
        {
            try
            {
                return await step();
            }
            catch (DamagedProgressException damage)
            {
                popups.Host.Report("The player's islands can't be read", damage);
                await Ask(damage, popups);
                await damage.GoOn();
            }
        }
    }

    private static async Task Ask(DamagedProgressException damage, Popups popups)
    {
        PopUp popup = await popups.FindAsync(DamagedProgressLayout.ID) ?? throw damage;
        string text = DamagedProgressLayout.Describe(damage, popups.Clock.Provider);
        await popup.Render(null, text, damage.LastCopy == null ? "Start over" : "Continue from there", null);
        await popups.OpenAndBlockUntilDeactivated(popup);
    }
}
