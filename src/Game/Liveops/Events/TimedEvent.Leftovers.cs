using System.Globalization;
using Kestrane.Ombrix;
using Notifications = Kestrane.Ombrix.Notifications;

namespace Kestrane.Tarnhold;

/// <summary>What the player hasn't used up of the event's currency at its end.</summary>
public abstract partial class TimedEvent<T>
{
    private const string USABLE_UNTIL = "_UsableUntil";

    /// <summary>The event's currency is something to spend, which expires with the run, and not points.</summary>
    protected virtual bool HasLeftovers => false;

    /// <summary>Remembers the end, because players are seldom there when it comes.</summary>
    private void RememberEnd()
    {
        if (HasLeftovers)
            Frame.Preferences.SetText(LiveopsID + USABLE_UNTIL, Event!.EndDate.ToString("o", CultureInfo.InvariantCulture));
    }

    /// <summary>Tells in a line, once for each run, that what was left over is gone.</summary>
    private async Task TellLeftovers()
    {
        string key = LiveopsID + USABLE_UNTIL;
        if (!DateTime.TryParse(Frame.Preferences.GetText(key), CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind, out DateTime end)
            || (end - Player.ServerTime).TotalSeconds > 1)
            return;

        Frame.Preferences.Delete(key);
        if (Player.GetCurrency(CurrencyItemId) is not (> 0 and var left))
            return;

        // At the start of the game, the place for such lines may only come now.
        await Frame.Clock.NextFrame(Frame.Router.UntilDestroyed);
        Frame.Router.Find<Notifications>("raidToasts")?.ShowNotification(LeftoverNotification.Describe(CurrencyItemId, left));
    }
}
