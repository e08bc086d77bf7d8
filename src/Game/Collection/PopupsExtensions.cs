using Kestrane.Ombrix;

namespace Kestrane.Tarnhold;

/// <summary>What flows with popups need again and again.</summary>
internal static class PopupsExtensions
{
    /// <summary>For work without a result. A failure is passed on.</summary>
    public static Task WithLoader(this Popups popups, Task work)
    {
        return popups.WithLoader(AsResult());

        async Task<bool> AsResult()
        {
            await work;
            return true;
        }
    }

    /// <summary>Ends when the player has closed it. One that can't be drawn is passed over.</summary>
    public static async Task Show<T>(this Popups popups, string id, Func<T, Task> render) where T : PopUp
    {
        if (await popups.FindAsync(id) is not T popup)
            return;

        try
        {
            await popups.WithLoader(render(popup));
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            popups.Host.Report($"The popup {id} can't be drawn", failure);
            return;
        }
        await popups.OpenAndBlockUntilDeactivated(popup).WaitAsync(popups.UntilDestroyed);
    }
}
