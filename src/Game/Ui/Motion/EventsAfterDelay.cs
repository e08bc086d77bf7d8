namespace Kestrane.Ombrix;

/// <summary>Runs several actions, each after its own delay.</summary>
public sealed class EventsAfterDelay : Component
{
    /// <summary>By the name that is passed to <see cref="FireWithDelays"/>.</summary>
    [SceneData] internal Dictionary<string, EventData[]> eventsWithDelays = [];

    /// <summary>Ignores unknown names.</summary>
    public void FireWithDelays(string id)
    {
        foreach (EventData each in eventsWithDelays.GetValueOrDefault(id, []))
        {
            if (each.Delay <= 0f)
                each.EventAfterDelay.Raise();
            else
                Fire(each).Forget("Raising an event after its delay");
        }
    }

    private async Task Fire(EventData data)
    {
        await Clock.GameDelay(data.Delay, UntilDestroyed);
        data.EventAfterDelay.Raise();
    }
}
