namespace Kestrane.Tolvik;

/// <summary>Base class for features with many procedures. Failures are reported under the procedure's name.</summary>
public abstract class ClientRpcModule
{
    protected const string EMPTY_JSON_REQUEST = "{}";

    private readonly RpcRunner runRpc, askRpc;
    private readonly RpcAnalyticsSink sendEvent;

    /// <param name="runRpc">Runs calls that change something.</param>
    /// <param name="askRpc">
    /// Runs calls that aren't repeated if the game ends before their answer. If null, <paramref name="runRpc"/> runs them too.
    /// </param>
    protected ClientRpcModule(RpcRunner runRpc, RpcAnalyticsSink sendEvent, RpcRunner? askRpc = null)
    {
        this.runRpc = runRpc;
        this.askRpc = askRpc ?? runRpc;
        this.sendEvent = sendEvent;
    }

    /// <summary>Calls a procedure whose reply doesn't matter.</summary>
    protected Task CallRpc(string rpcName, string request = EMPTY_JSON_REQUEST) => Run(runRpc, rpcName, request, reply => reply);

    protected Task<TResponse?> CallRpc<TResponse>(string rpcName, string request = EMPTY_JSON_REQUEST) =>
        Run(runRpc, rpcName, request, Json.Read<TResponse>);

    /// <summary>Asks for something that only matters now, such as a state.</summary>
    protected Task<TResponse?> AskRpc<TResponse>(string rpcName, string request = EMPTY_JSON_REQUEST) =>
        Run(askRpc, rpcName, request, Json.Read<TResponse>);

    private async Task<T> Run<T>(RpcRunner run, string rpcName, string request, Func<string, T> read)
    {
        try
        {
            return read(await run(rpcName, request));
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            sendEvent(rpcName + "_failed", failure.ToString(), failure.Message);
            throw;
        }
    }
}
