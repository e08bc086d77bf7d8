using Timer = Kestrane.Ombrix.Timer;

namespace Kestrane.Tarnhold;

/// <summary>What the steps of a ceremony work with.</summary>
/// <param name="NeedPlayUnlock">The event has opened just now.</param>
internal sealed record DuelFlowContext(
    DuelEventsView View, Tolvik.DuelEvent Event, DuelFlowRunner Flow, DuelRpcGateway Rpc, EventFrame Frame, ShopManager Shop, Timer Timer,
    DuelEventAnalyticsManager AnalyticsManager, Action FinishPhase, bool NeedPlayUnlock, MainBoardSceneGate SceneGate)
{
    public DuelStateType StateType => View.StateType;
}
