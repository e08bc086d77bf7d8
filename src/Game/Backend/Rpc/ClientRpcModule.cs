namespace Kestrane.Tolvik;

/// <summary>Base class for features with many procedures. Failures are reported under the procedure's name.</summary>
public abstract class ClientRpcModule
{
    protected const string EMPTY_JSON_REQUEST = "{}";

    private readonly RpcRunner runRpc;
    private readonly RpcAnalyticsSink sendEvent;

    protected ClientRpcModule(RpcRunner runRpc, RpcAnalyticsSink sendEvent)
    {
        this.runRpc = runRpc;
        this.sendEvent = sendEvent;
    }

    /// <summary>For replies that the caller ignores.</summary>
    protected Task CallRpc(string rpcName, string request = EMPTY_JSON_REQUEST) => Run(rpcName, request, reply => reply);

    protected Task<TResponse?> CallRpc<TResponse>(string rpcName, string request = EMPTY_JSON_REQUEST) =>
        Run(rpcName, request, Json.Read<TResponse>);

    private async Task<T> Run<T>(string rpcName, string request, Func<string, T> read)
    {
        try
        {
            return read(await runRpc(rpcName, request));
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            sendEvent(rpcName + "_failed", failure.ToString(), failure.Message);
            throw;
        }
    }
}
