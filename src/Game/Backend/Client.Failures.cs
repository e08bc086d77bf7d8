using System.Net;
using System.Net.WebSockets;
using Jorn.Threading;
using Kestrane.Rules;
using Kestrane.Tarnhold;
using Nakama;

namespace Kestrane.Tolvik;

/// <summary>Translates, retries and reports failed calls.</summary>
public sealed partial class Client
{
    private const int CROWDED = 8;
    private const int FAILED_PRECONDITION = 9;
    private const int WITHDRAWN = 10;
    private const int DAMAGED = 15;
    private const int UNAUTHENTICATED = 16;
    private const int SERVER_ERROR = 500;
    private const int NO_ROOM = 507;

    private static readonly string[] serviceErrors =
    [
        "destination host", "timeout", "server error", "failed to receive data", "internalserver", "internal server error",
        "gateway", RefusalTexts.BUSY, "bad request", "forbidden", "404 not found", "conflict", "received no data",
        "unable to complete ssl connection", "unable to read data", "unable to write data", "unknown error",
        "failed to connect", "retry exhausted"
    ];

    /// <summary>Makes one attempt at a call to the game server, and translates its errors.</summary>
    internal async Task<T> HandleNakamCalls<T>(Func<Task<T>> call)
    {
        try
        {
            return await AttemptWithLogin(call);
        }
        catch (ApiResponseException refusal)
        {
            switch (refusal.GrpcStatusCode)
            {
                case FAILED_PRECONDITION:
                    throw new TolvikException(refusal.Message, TolvikErrorCode.FailedPrecondition, refusal);
                case UNAUTHENTICATED:
                    if (session == null)
                        throw new TolvikException(refusal.Message, TolvikErrorCode.KeyRefused, refusal);

                    // Also for a session that is too old to be renewed, because it too needs a new login.
                    HandleSessionRevoked();
                    throw new TolvikException(refusal.Message, TolvikErrorCode.AuthTokenInvalid, refusal);
            }

            if (refusal.StatusCode == NO_ROOM)
                throw new TolvikException(refusal.Message, TolvikErrorCode.NoRoom, refusal);

            if (HoldsServiceError(refusal.Message))
                throw new TolvikException(refusal.Message, TolvikErrorCode.ServiceUnavailable, refusal);

            throw;
        }
        catch (Exception failure)
        {
            SendEvent("nakama_call_failed", failure.ToString(), failure.Message);

            if (failure is TolvikException)
                throw;

            throw new TolvikException(failure.Message, IsTransport(failure) ? Blame(failure) : TolvikErrorCode.Other, failure);
        }
    }

    /// <summary>
    /// Makes an attempt, and a second one after renewing the login if the server finds it expired. The library renews it in time, but by this
    /// device's clock, which may be behind the server's.
    /// </summary>
    private async Task<T> AttemptWithLogin<T>(Func<Task<T>> call)
    {
        try
        {
            return await Attempt(call);
        }
        catch (ApiResponseException refusal) when (refusal.GrpcStatusCode == UNAUTHENTICATED && session != null && !IsSessionRevoked)
        {
            if (!await RenewLogin())
                throw;
        }

        return await Attempt(call);
    }

    /// <summary>Renews the login. False when the server refuses, because the login has really ended then.</summary>
    private async Task<bool> RenewLogin()
    {
        try
        {
            await Outside(() => client.SessionRefreshAsync(session));
            return true;
        }
        catch (ApiResponseException refusal) when (refusal.GrpcStatusCode == UNAUTHENTICATED)
        {
            return false;
        }
    }

    /// <summary>Retries network and server errors, each time after up to twice the delay.</summary>
    private Task<T> Attempt<T>(Func<Task<T>> call) => Retries.Run(
        () => Outside(call),
        (retry, failure) => retry < MAX_RETRY && HttpRequestAdapter.IsTransientException(failure),
        retry => game.Clock.Delay(game.Luck.For(nameof(Attempt)).Next(BASE_DELAY << retry) / 1000f, disposal.Token),
        onSameThread: true);

    private async Task<T> HandleHostedFailures<T>(Func<Task<T>> call)
    {
        try
        {
            return await Outside(call);
        }
        catch (HostedAccountException refusal)
        {
            SendEvent("playfab_call_failed", refusal.ToString(), refusal.Message);

            throw new TolvikException(refusal.Message, refusal.Number switch
            {
                1021 => TolvikErrorCode.InvalidReceipt,
                1059 => TolvikErrorCode.InsufficientFunds,
                1123 or 1133 => TolvikErrorCode.ServiceUnavailable,
                NO_ROOM => TolvikErrorCode.NoRoom,
                CROWDED => TolvikErrorCode.Crowded,
                FAILED_PRECONDITION => TolvikErrorCode.FailedPrecondition,
                DAMAGED => TolvikErrorCode.Damaged,
                UNAUTHENTICATED when session == null => TolvikErrorCode.KeyRefused,
                _ when HoldsServiceError(refusal.Message) => TolvikErrorCode.ServiceUnavailable,
                _ => TolvikErrorCode.Other
            }, refusal);
        }
        catch (Exception failure) when (IsTransport(failure))
        {
            SendEvent("playfab_call_failed", failure.ToString(), failure.Message);
            throw new TolvikException(failure.Message, Blame(failure), failure);
        }
    }

    /// <summary>Runs the call outside the game's thread, where each of its steps would wait for a frame.</summary>
    private Task<T> Outside<T>(Func<Task<T>> call) => game.AskOutside(call);

    /// <summary>Whether the way to the server has failed, or the server itself. The game server's library wraps the server's answer.</summary>
    private static TolvikErrorCode Blame(Exception failure) =>
        failure is HttpRequestException { StatusCode: HttpStatusCode.InternalServerError }
            || failure.InnerException is ApiResponseException { StatusCode: SERVER_ERROR }
            ? TolvikErrorCode.Unanswered : TolvikErrorCode.ServiceUnavailable;

    private static bool IsTransport(Exception failure) =>
        failure is HttpRequestException or WebSocketException or OperationCanceledException or TimeoutException;

    private static bool HoldsServiceError(string message) =>
        serviceErrors.Any(text => message.Contains(text, StringComparison.OrdinalIgnoreCase));

    private static async Task<T> Report<T>(
        string failureEvent, Func<Task<T>> call, string tableName = "quality", string details = "")
    {
        try
        {
            return await call();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            SendEvent(failureEvent, failure.ToString(), failure.Message + details, tableName);
            throw;
        }
    }

    private static void SendEvent(string eventName, string error, string message, string tableName = "quality") =>
        EventsManager.Instance.SendEvent(new Dictionary<string, string>
        {
            ["table"] = tableName,
            ["event"] = eventName,
            ["error_message"] = message,
            ["error"] = error,
            ["socket_state"] = "False"
        });
}
