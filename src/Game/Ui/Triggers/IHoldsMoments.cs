using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>A feature with ceremonies on the board, for which the popups of other events have to wait.</summary>
public interface IHoldsMoments
{
    Task WaitUntilFree(EventType moment);
}
