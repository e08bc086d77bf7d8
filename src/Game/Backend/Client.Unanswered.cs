using Nakama;

namespace Kestrane.Tolvik;

/// <summary>Keeps calls that change the player's data on the disk until the server has answered, in case the game ends first.</summary>
public sealed partial class Client
{
    private readonly UnansweredCalls unanswered;

    /// <summary>Calls of an earlier run that the server has answered during the login. What they brought is in the player's data.</summary>
    private readonly List<UnansweredCall> answeredLate = [];

    /// <summary>Unanswered calls are repeated at the next start. False when the latest couldn't be written to the disk.</summary>
    public bool KeepsUnanswered => unanswered.AreKept;

    /// <summary>
    /// Counts the finished calls that may have changed the player's data. If the number changes during a read, its result may be outdated.
    /// </summary>
    public int ChangesMade { get; private set; }

    /// <summary>Sends a call that stays on the disk until the server has answered.</summary>
    /// <param name="after">The call is sent after this task, but written to the disk at once.</param>
    private async Task<string> CallAndKeep(UnansweredCall call, Task? after)
    {
        try
        {
            // The call may have to wait until it is sent, or may not be sent before the next login.
            if (after is { IsCompleted: false } || netManager.IsBusy || IsSessionRevoked)
                await Outside(() => Keep(call));
            if (after is { IsCompleted: false })
                await after;

            return await netManager.Run(() => HandleNakamCalls(async () =>
            {
                await Keep(call);
                string reply = (await client.RpcAsync(session, call.Procedure, call.Payload)).Payload;
                unanswered.Forget(call.Key);
                return reply;
            }), canGiveUp: call.Procedure == PROCESS_TURN);
        }
        catch (Exception failure) when (!IsWithoutAnswer(failure))
        {
            Forget(call);
            throw;
        }
        finally
        {
            ChangesMade++;
        }
    }

    /// <summary>
    /// Repeats the player's unanswered calls in their order. True when there were any: the data that the login has returned may be outdated then.
    /// </summary>
    private async Task<bool> SendUnanswered(ISession entered)
    {
        List<UnansweredCall> calls = await Outside(() => Task.FromResult(unanswered.Of(entered.UserId)));
        foreach (UnansweredCall call in calls)
        {
            IdempotencyHandler.BeginCall(call.Key);
            try
            {
                await netManager.Run(() => SendAgain(entered, call));
                game.Note($"{call.Procedure}, unanswered when the game ended, was repeated and has succeeded");
                answeredLate.Add(call);
                Forget(call);
            }
            catch (Exception failure) when (!IsWithoutAnswer(failure))
            {
                game.Note($"{call.Procedure}, unanswered when the game ended, was repeated and refused: {failure.Message}");
                Forget(call);
            }
            catch (TolvikException failure)
            {
                game.Note($"{call.Procedure} is still unanswered, and will be repeated at the next start: {failure.Message}");
                unanswered.Postpone(call.Key);
            }
        }

        return calls.Count > 0;
    }

    /// <summary>Repeats a call. If the server is there but fails over this call, the player must still get into the game.</summary>
    private async Task<string> SendAgain(ISession entered, UnansweredCall call)
    {
        try
        {
            return (await HandleNakamCalls(() => client.RpcAsync(entered, call.Procedure, call.Payload))).Payload;
        }
        catch (TolvikException failure) when (failure.error == TolvikErrorCode.ServiceUnavailable)
        {
            if (await ProbeServer())
                throw new TolvikException(failure.Message, TolvikErrorCode.Unanswered, failure);

            throw;
        }
    }

    private Task<bool> Keep(UnansweredCall call)
    {
        unanswered.Keep(call);
        return Task.FromResult(true);
    }

    private void Forget(UnansweredCall call) => Task.Run(() => unanswered.Forget(call.Key)).Forget("Forgetting an answered call");

    /// <summary>The game or the login ended before the server answered.</summary>
    private static bool IsWithoutAnswer(Exception failure) =>
        failure is OperationCanceledException or TolvikException { error: TolvikErrorCode.AuthTokenInvalid or TolvikErrorCode.Unanswered };
}
