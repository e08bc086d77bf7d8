namespace Kestrane.Tolvik;

public sealed partial class Client
{
    public DuelApi DuelRpc => field ??= new DuelApi(
        (name, request) => CallProcedure(name, request), (name, error, message) => SendEvent(name, error, message),
        (name, request) => AskProcedure(name, request));
}
