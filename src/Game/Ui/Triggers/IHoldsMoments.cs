using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Plays ceremonies on the board: what follows other moments waits until they are over.</summary>
public interface IHoldsMoments
{
    Task WaitUntilFree(EventType moment);
}
