using Nakama;

namespace Kestrane.Tolvik;

/// <summary>What the player has done counts, also when the game ends before the server has answered.</summary>
public sealed partial class Client
{
    /// <summary>Procedures whose names begin so only ask, or do something for now. Nobody needs their answer after the game has ended.</summary>
    private static readonly string[] QUESTIONS = ["Get", "Fetch", "Find", "Load", "Recreate", "Login", "Cheats", "IsFortuneChaseComplete"];

    private readonly UnansweredCalls unanswered;

    /// <summary>What the server hasn't answered yet is sent again at the next start. False when only this run knows of it.</summary>
    public bool KeepsUnanswered => unanswered.AreKept;

    /// <summary>
    /// Of calls that may have changed what the player has, so many are over. Who reads that while the number grows may get what was before.
    /// </summary>
    public int ChangesMade { get; private set; }

    private static bool IsQuestion(string procedure) =>
        QUESTIONS.Any(beginning => procedure.StartsWith(beginning, StringComparison.OrdinalIgnoreCase));

    /// <summary>Sends a call that stays on the disk until it is answered.</summary>
    /// <param name="after">It has to wait for this, but is kept from now on.</param>
    private async Task<string> CallAndKeep(UnansweredCall call, Task? after)
    {
        try
        {
            if (after is { IsCompleted: false })
            {
                await Outside(() => Keep(call));
                await after;
            }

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
    /// Sends what was never answered to this player, in its order. True when there was something: what the login has brought
    /// may have changed since.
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
                game.Note($"{call.Procedure} had no answer when the game ended, and has one now");
                Forget(call);
            }
            catch (Exception failure) when (!IsWithoutAnswer(failure))
            {
                game.Note($"{call.Procedure} had no answer when the game ended, and is refused now: {failure.Message}");
                Forget(call);
            }
            catch (TolvikException failure)
            {
                game.Note($"{call.Procedure} still has no answer, and is sent again at the next start: {failure.Message}");
                unanswered.Postpone(call.Key);
            }
        }

        return calls.Count > 0;
    }

    /// <summary>A server that is there but fails over one call must not keep the player out for good.</summary>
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

    /// <summary>The game ended first, or the login did.</summary>
    private static bool IsWithoutAnswer(Exception failure) =>
        failure is OperationCanceledException or TolvikException { error: TolvikErrorCode.AuthTokenInvalid or TolvikErrorCode.Unanswered };
}
