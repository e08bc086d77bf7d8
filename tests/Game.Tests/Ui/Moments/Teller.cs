using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tests.Ui;

/// <summary>Lets any moment come, as features do.</summary>
public sealed class Teller : IFeature, ITellsMoments
{
    public event Action<Moment>? OnMoment;

    /// <summary>Ends when its popups are over.</summary>
    public Task Tell(EventType type, Dictionary<string, object?>? properties = null)
    {
        var ended = new TaskCompletionSource();
        OnMoment.Raise(new Moment(type, properties, Afterwards: ended.SetResult));
        return ended.Task;
    }
}
