using Nakama;

namespace Kestrane.Tolvik;

/// <summary>Retries, error mapping and reports, which all calls share.</summary>
public sealed partial class Client
{
    /// <summary>
    /// Asks the game server for something that only matters now, and reads its reply. If the game ends before the answer, the question is
    /// forgotten. Use <see cref="Call"/> for what has to happen in any case.
    /// </summary>
    /// <param name="payload">A dictionary, a record or an anonymous object; text goes as it is.</param>
    /// <param name="details">Text that is added to the message when a failure is reported.</param>
    /// <param name="caller">Names the report of a failure; leave it out.</param>
    internal Task<TReply?> Ask<TReply>(
        string procedure, object? payload = null, string details = "", [CallerMemberName] string caller = "") =>
        Report(caller + "_failed", async () => Json.Read<TReply>(await AskProcedure(procedure, payload)), details: details);

    /// <summary>Like <see cref="Ask"/>, for replies that aren't JSON.</summary>
    internal Task<string> AskForText(
        string procedure, object? payload = null, string details = "", [CallerMemberName] string caller = "") =>
        Report(caller + "_failed", () => AskProcedure(procedure, payload), details: details);

    /// <summary>
    /// Has the game server change something, and reads its reply. If the game ends before the answer, the call is sent again at its next start. After
    /// more than a day, that only happens if the server has said that nothing was done; otherwise the player hears that its end isn't known.
    /// </summary>
    /// <param name="payload">A dictionary, a record or an anonymous object; text goes as it is.</param>
    /// <param name="after">A task that has to end before the call is made. If the game ends first, the call is made at its next start.</param>
    /// <param name="details">Text that is added to the message when a failure is reported.</param>
    /// <param name="kind">What becomes of the call if the server fails over it; <see cref="CallKind.Deed"/> if null.</param>
    /// <param name="caller">Names the report of a failure; leave it out.</param>
    internal Task<TReply?> Call<TReply>(
        string procedure, object? payload = null, Task? after = null, string details = "", CallKind? kind = null,
        [CallerMemberName] string caller = "") =>
        Report(caller + "_failed", async () => Json.Read<TReply>(await CallProcedure(procedure, payload, kind, after)), details: details);

    /// <summary>Like <see cref="Call"/>, for replies that aren't JSON, or that the caller ignores.</summary>
    internal Task<string> CallForText(
        string procedure, object? payload = null, string details = "", CallKind? kind = null, [CallerMemberName] string caller = "") =>
        Report(caller + "_failed", () => CallProcedure(procedure, payload, kind), details: details);

    /// <summary>Calls the hosted account: <c>CallHosted(hosted => hosted.GetInventory())</c>.</summary>
    internal Task<TReply> CallHosted<TReply>(Func<HostedAccount, Task<TReply>> call, [CallerMemberName] string caller = "") =>
        Report(caller + "_failed", () => RunHosted(call));

    /// <param name="isNeeded">See <see cref="NetworkManager.Run"/>.</param>
    private Task<TReply> RunHosted<TReply>(Func<HostedAccount, Task<TReply>> call, bool isNeeded = false) =>
        netManager.Run(() => HandleHostedFailures(() => call(Hosted)), isNeeded: isNeeded);

    /// <summary><see cref="Ask"/> without reports.</summary>
    private async Task<string> AskProcedure(string procedure, object? payload)
    {
        string text = WritePayload(payload);
        IdempotencyHandler.BeginCall(IdempotencyHandler.NewId());
        IApiRpc reply = await netManager.Run(() => HandleNakamCalls(() => client.RpcAsync(session, procedure, text)));
        return reply.Payload;
    }

    /// <summary><see cref="Call"/> without reports.</summary>
    private async Task<string> CallProcedure(string procedure, object? payload, CallKind? kind = null, Task? after = null)
    {
        string text = WritePayload(payload);
        kind ??= CallKind.Deed;
        if (FindOpen(procedure, text, kind) is { } open)
        {
            try
            {
                return await CallProcedure(open, kind, after);
            }
            catch (ApiResponseException refusal) when (refusal.GrpcStatusCode == WITHDRAWN)
            {
                // The game had withdrawn it and got no answer to that, so the server will never carry it out. The player wants it again now.
            }
        }

        return await CallProcedure(
            new(
                IdempotencyHandler.NewId(), session?.UserId ?? "", procedure, text, game.Clock.Provider.GetUtcNow(), kind.Goods, kind.IsMissed,
                kind.IsWithdrawn),
            kind, after);
    }

    private async Task<string> CallProcedure(UnansweredCall call, CallKind kind, Task? after)
    {
        if (!kind.GivesWay)
            return await CallAndKeep(call, kind, after);

        // The newest choice has to reach the server last.
        Task<string> answer = CallAndKeep(call, kind, choices.GetValueOrDefault(call.Procedure));
        choices[call.Procedure] = answer;
        return await answer;
    }

    private static string WritePayload(object? payload) => payload as string ?? (payload == null ? "" : Json.Write(payload));
}
