namespace Kestrane.Ombrix;

/// <summary>Lets several things happen one after the other, each at its time after the call.</summary>
public sealed class EventsAfterDelay : Component
{
    /// <summary>By the name with which they are called.</summary>
    [SceneData] internal Dictionary<string, EventData[]> eventsWithDelays = [];

    /// <summary>Does nothing for an unknown name.</summary>
    public void FireWithDelays(string id)
    {
        foreach (EventData each in eventsWithDelays.GetValueOrDefault(id, []))
        {
            if (each.Delay <= 0f)
                each.EventAfterDelay.Raise();
            else
                Fire(each).Forget("Waiting for a delayed event");
        }
    }

    private async Task Fire(EventData data)
    {
        await Clock.GameDelay(data.Delay, UntilDestroyed);
        data.EventAfterDelay.Raise();
    }
}
