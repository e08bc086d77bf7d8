using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Starts the game's own server, and leads the player on where the file with their islands is damaged.</summary>
internal static class ProgressRescue
{
    public static async Task<ServerEntry> Start(Func<Task<ServerEntry>> startServer, Popups popups)
    {
        while (true)
        {
            try
            {
                return await startServer();
            }
            catch (DamagedProgressException damage)
            {
                popups.Host.Report("The player's islands can't be read", damage);
                await Ask(damage, popups);
                damage.GoOn();
            }
        }
    }

    private static async Task Ask(DamagedProgressException damage, Popups popups)
    {
        PopUp popup = await popups.FindAsync(DamagedProgressLayout.ID) ?? throw damage;
        string text = DamagedProgressLayout.Describe(damage, popups.Clock.Provider);
        await popup.Render(null, text, damage.LastCopy == null ? "Begin anew" : "Go on from there", null);
        await popups.OpenAndBlockUntilDeactivated(popup);
    }
}
