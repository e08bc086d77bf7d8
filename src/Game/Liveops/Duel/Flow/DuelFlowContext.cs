using Timer = Kestrane.Ombrix.Timer;

namespace Kestrane.Tarnhold;

/// <summary>The objects that the steps of a ceremony need.</summary>
/// <param name="NeedPlayUnlock">The event has just opened.</param>
internal sealed record DuelFlowContext(
    DuelEventsView View, Tolvik.DuelEvent Event, DuelFlowRunner Flow, DuelRpcGateway Rpc, EventFrame Frame, ShopManager Shop, Timer Timer,
    DuelEventAnalyticsManager AnalyticsManager, Action FinishPhase, bool NeedPlayUnlock, MainBoardSceneGate SceneGate)
{
    public DuelStateType StateType => View.StateType;
}
