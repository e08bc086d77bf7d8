using Kestrane.Ombrix;

namespace Kestrane.Tarnhold;

/// <summary>Popups of a flow that goes on in any case.</summary>
internal static class PopupsExtensions
{
    public static bool Has(this Popups popups, string id) => popups.Host.Assets.NamesOf<ILayout<PopUp>>().Contains(id);

    /// <summary>Ends when the player has closed it. One that can't be drawn is passed over.</summary>
    public static async Task Show<T>(this Popups popups, string id, Func<T, Task> render) where T : PopUp
    {
        if (await popups.FindAsync(id) is not T popup)
            return;

        try
        {
            await popups.WithLoader(Draw(), graceTime: 0f);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            popups.Host.Report($"The popup {id} can't be drawn", failure);
            return;
        }
        await popups.OpenAndBlockUntilDeactivated(popup).WaitAsync(popups.UntilDestroyed);

        async Task<bool> Draw()
        {
            await render(popup);
            return true;
        }
    }
}
