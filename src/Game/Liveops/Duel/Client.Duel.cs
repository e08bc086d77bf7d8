namespace Kestrane.Tolvik;

public sealed partial class Client
{
    /// <summary>A duel whose start has failed isn't started later, when its time would run while the player doesn't know of it.</summary>
    public DuelApi DuelRpc => field ??= new DuelApi(
        (name, request) => CallProcedure(name, request, name == DuelApi.RPC_START_DUEL ? CallKind.Attempt : null),
        (name, error, message) => SendEvent(name, error, message),
        (name, request) => AskProcedure(name, request));
}
