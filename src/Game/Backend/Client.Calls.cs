using Nakama;

namespace Kestrane.Tolvik;

/// <summary>Retries, error mapping and reports, which all calls share.</summary>
public sealed partial class Client
{
    /// <summary>Calls a procedure of the game server and reads its reply.</summary>
    /// <param name="payload">A dictionary, a record or an anonymous object; text goes as it is.</param>
    /// <param name="after">What has to end before the call is made. If the game ends first, the call is made at its next start.</param>
    /// <param name="details">What to add to the message when a failure is reported.</param>
    /// <param name="caller">Names the report of a failure; leave it out.</param>
    internal Task<TReply?> Call<TReply>(
        string procedure, object? payload = null, Task? after = null, string details = "", [CallerMemberName] string caller = "") =>
        Report(caller + "_failed", async () => Json.Read<TReply>(await CallProcedure(procedure, payload, after)), details: details);

    /// <summary>For replies that aren't JSON, or that the caller ignores.</summary>
    internal Task<string> CallForText(
        string procedure, object? payload = null, string details = "", [CallerMemberName] string caller = "") =>
        Report(caller + "_failed", () => CallProcedure(procedure, payload), details: details);

    /// <summary>
    /// For calls of the library that aren't procedures, such as logins:
    /// <c>CallServer(server => server.GetAccountAsync(session))</c>.
    /// </summary>
    internal Task<TReply> CallServer<TReply>(Func<IClient, Task<TReply>> call, [CallerMemberName] string caller = "") =>
        Report(caller + "_failed", () => netManager.Run(() => HandleNakamCalls(() => call(client))));

    /// <summary>For calls to the hosted account: <c>CallHosted(hosted => hosted.GetInventory())</c>.</summary>
    internal Task<TReply> CallHosted<TReply>(Func<IHostedAccount, Task<TReply>> call, [CallerMemberName] string caller = "") =>
        Report(caller + "_failed", () => RunHosted(call));

    private Task<TReply> RunHosted<TReply>(Func<IHostedAccount, Task<TReply>> call) =>
        netManager.Run(() => HandleHostedFailures(() => call(Hosted)));

    private async Task<string> CallProcedure(string procedure, object? payload, Task? after = null)
    {
        string text = payload as string ?? (payload == null ? "" : Json.Write(payload));

        // One id for all retries, even after a long pause, so that the server doesn't act twice.
        string id = IdempotencyHandler.NewId();
        IdempotencyHandler.BeginCall(id);
        if (!IsQuestion(procedure))
            return await CallAndKeep(new(id, session?.UserId ?? "", procedure, text, game.Clock.Provider.GetUtcNow()), after);

        IApiRpc reply = await netManager.Run(() => HandleNakamCalls(() => client.RpcAsync(session, procedure, text)), canGiveUp: true);
        return reply.Payload;
    }
}
