using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>A step of a ceremony. <see cref="CanRun"/> is asked when its turn comes.</summary>
internal abstract class DuelStepBase
{
    public DuelFlowContext Context { get; set; } = null!;

    /// <summary>The step may be cancelled when the event ends.</summary>
    public virtual bool IsInterruptible => false;

    /// <summary>The step is skipped when the event has ended.</summary>
    public virtual bool CanBeSkipped => false;

    protected DuelStateType State => Context.StateType;
    protected DuelEventsView View => Context.View;
    protected DuelRpcGateway Rpc => Context.Rpc;
    protected DuelEvent Event => Context.Event;
    protected DuelEventAnalyticsManager AnalyticsManager => Context.AnalyticsManager;

    public abstract bool CanRun();

    /// <summary>False ends the ceremony, and restarts the event with the server's state.</summary>
    public abstract Task<bool> Run(CancellationToken untilCancelled);

    protected string GetEventStartSource() =>
        Context.NeedPlayUnlock ? "unlocked_duel"
        : Event is { IsConsecutive: true, ChainIndex: > 1 } ? "consecutive_iteration_start"
        : "event_activation";
}
