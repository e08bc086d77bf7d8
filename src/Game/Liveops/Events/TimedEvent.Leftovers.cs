using System.Globalization;
using Kestrane.Ombrix;
using Notifications = Kestrane.Ombrix.Notifications;

namespace Kestrane.Tarnhold;

/// <summary>What the player hasn't used up of the event's currency at its end.</summary>
public abstract partial class TimedEvent<T>
{
    private const string USABLE_UNTIL = "_UsableUntil", USABLE_IN = "_UsableIn", USABLE = "_Usable", USABLE_ONE = "_UsableOne";

    /// <summary>The line waits on the board, or is being read.</summary>
    private bool isTellingLeftovers;

    /// <summary>Remembers the end, because players are seldom there when it comes, and by then the run's names aren't known any more.</summary>
    private void RememberEnd()
    {
        if (Event!.Tools is not { } tools)
            return;

        Frame.Preferences.SetText(LiveopsID + USABLE_UNTIL, Event.EndDate.ToString("o", CultureInfo.InvariantCulture));
        Frame.Preferences.SetText(LiveopsID + USABLE_IN, Event.Title);
        Frame.Preferences.SetText(LiveopsID + USABLE, tools.many);
        Frame.Preferences.SetText(LiveopsID + USABLE_ONE, tools.one);
    }

    /// <summary>Tells in a line that what was left over is gone. Each start tells it again until the player has seen it.</summary>
    private async Task TellLeftovers()
    {
        string key = LiveopsID + USABLE_UNTIL, until = Frame.Preferences.GetText(key);
        if (isTellingLeftovers || !DateTime.TryParse(until, CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind, out DateTime end)
            || (end - Player.ServerTime).TotalSeconds > 1)
            return;

        if (Player.GetCurrency(CurrencyItemId) is not (> 0 and var left))
        {
            Frame.Preferences.Delete(key);
            return;
        }

        isTellingLeftovers = true;

        // At the start of the game, the place for such lines may only come now.
        await Frame.Clock.NextFrame(Frame.Router.UntilDestroyed);
        string tools = Frame.Preferences.GetText(LiveopsID + (left == 1 ? USABLE_ONE : USABLE));
        if (Frame.Router.Find<Notifications>("raidToasts") is { } place)
            LeftoverNotification.Tell(place, CurrencyItemId, left, tools, Frame.Preferences.GetText(LiveopsID + USABLE_IN), MarkSeen);

        // The next run may have begun meanwhile, and has an end of its own.
        void MarkSeen()
        {
            isTellingLeftovers = false;
            if (Frame.Preferences.GetText(key) == until)
                Frame.Preferences.Delete(key);
        }
    }
}
