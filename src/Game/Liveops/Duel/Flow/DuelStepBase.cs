using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>One part of a ceremony. Whether it has anything to do shows when its turn comes.</summary>
internal abstract class DuelStepBase
{
    public DuelFlowContext Context { get; set; } = null!;

    /// <summary>It may be cancelled when the event ends.</summary>
    public virtual bool IsInterruptible => false;

    /// <summary>It makes no sense any more after the event's end.</summary>
    public virtual bool CanBeSkipped => false;

    protected DuelStateType State => Context.StateType;
    protected DuelEventsView View => Context.View;
    protected DuelRpcGateway Rpc => Context.Rpc;
    protected DuelEvent Event => Context.Event;
    protected DuelEventAnalyticsManager AnalyticsManager => Context.AnalyticsManager;

    public abstract bool CanRun();

    /// <summary>False ends the ceremony: the event begins anew with what the server knows.</summary>
    public abstract Task<bool> Run(CancellationToken untilCancelled);

    protected string GetEventStartSource() =>
        Context.NeedPlayUnlock ? "unlocked_duel"
        : Event is { IsConsecutive: true, ChainIndex: > 1 } ? "consecutive_iteration_start"
        : "event_activation";
}
