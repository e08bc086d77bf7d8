using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Calls the server, and shows the state that it returns. A failed call returns null; the player may retry it up to three times.</summary>
public sealed class DuelRpcGateway(DuelApi duelRpc, Popups popUps, Func<DuelEventsView?> findView)
{
    private const string DUEL_RPC_ERROR = "duel_rpc_error", DUEL_RPC_UNAVAILABLE = "duel_rpc_unavailable", ERROR_POPUP_ID = ErrorLayout.ID;
    private const int MAX_UNAVAILABLE_RETRIES = 3;

    public Task<DuelStateResponse?> FetchState() => RunAndApply(duelRpc.GetDuelState);

    /// <summary>Doesn't show the new duel: the caller does.</summary>
    public Task<DuelStateResponse?> StartDuel(string? resolvedDuelId) => Run(() => duelRpc.StartDuel(resolvedDuelId));

    public Task<DuelStateResponse?> Acknowledge() => RunAndApply(duelRpc.AcknowledgeDuelResult);

    public Task<DuelStateResponse?> RestoreStreak() => RunAndApply(duelRpc.RestoreDuelStreak);

    public Task<DuelStateResponse?> DeclineRestoreStreak() => RunAndApply(duelRpc.DeclineRestoreDuelStreak);

    public Task CompleteRest() => Run(duelRpc.CompleteDuelRest);

    /// <summary>Public for the developer tools.</summary>
    public async Task<DuelStateResponse?> RunAndApply(Func<Task<DuelStateResponse?>> call)
    {
        DuelStateResponse? reply = await Run(call);
        if (reply != null)
            findView()?.ResolveServerState(reply);
        return reply;
    }

    private async Task<DuelStateResponse?> Run(Func<Task<DuelStateResponse?>> call)
    {
        for (int attempt = 0; ; attempt++)
        {
            try
            {
                return await call();
            }
            catch (TolvikException failure) when (failure.error == TolvikErrorCode.ServiceUnavailable)
            {
                LiveopsEventHandler.SendErrorEvent(DUEL_RPC_UNAVAILABLE, DuelEventsManager.DUEL_LIVEOPS, failure.Message);
                if (attempt == MAX_UNAVAILABLE_RETRIES)
                {
                    popUps.Host.Report($"[{DUEL_RPC_UNAVAILABLE}] retry limit reached", failure);
                    return null;
                }
            }
            catch (Exception failure) when (failure is not OperationCanceledException)
            {
                popUps.Host.Report($"[{DUEL_RPC_ERROR}] exception", failure);
                LiveopsEventHandler.SendErrorEvent(DUEL_RPC_ERROR, DuelEventsManager.DUEL_LIVEOPS, failure.Message);
                return null;
            }

            // Forced open over a running ceremony, which waits for this call. In the queue, the popup would wait for the ceremony in turn.
            if (await popUps.FindAsync(ERROR_POPUP_ID) is { } popup)
                await popUps.ForceOpenAndBlockUntilDeactivated(popup);
        }
    }
}
