using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tests.Ui;

/// <summary>Lets a test raise any moment, as features do.</summary>
public sealed class Teller : IFeature, ITellsMoments
{
    public event Action<Moment>? OnMoment;

    /// <summary>Raises the moment. The task ends when the popups that it has opened are closed.</summary>
    public Task Tell(EventType type, Dictionary<string, object?>? properties = null)
    {
        var ended = new TaskCompletionSource();
        OnMoment.Raise(new Moment(type, properties, Afterwards: ended.SetResult));
        return ended.Task;
    }
}
