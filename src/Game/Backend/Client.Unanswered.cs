using Nakama;

namespace Kestrane.Tolvik;

/// <summary>Keeps calls that change the player's data on the disk until their end is known, in case the game ends first.</summary>
public sealed partial class Client
{
    private const int OK = 200;

    private readonly UnansweredCalls unanswered;

    /// <summary>Calls of an earlier run that the server has answered during the login. What they brought is in the player's data.</summary>
    private readonly List<UnansweredCall> answeredLate = [];

    /// <summary>Calls over which the server has failed in this run.</summary>
    private readonly List<UnansweredCall> open = [];

    /// <summary>The ids of calls that were repeated at a login of this run. Once is enough, even if a file can't be deleted.</summary>
    private readonly HashSet<string> repeated = [];

    /// <summary>See <see cref="HasUnknownEnds"/>. They stay on the disk until the player is told, in case the game ends first.</summary>
    private readonly List<UnansweredCall> unknownEnds = [];

    /// <summary>The latest call that <see cref="CallKind.GivesWay"/> of each procedure.</summary>
    private readonly Dictionary<string, Task> choices = [];

    /// <summary>Unanswered calls are repeated at the next start. False when the latest couldn't be written to the disk.</summary>
    public bool KeepsUnanswered => unanswered.AreKept;

    /// <summary>
    /// Counts the finished calls that may have changed the player's data. If the number changes during a read, its result may be outdated.
    /// </summary>
    public int ChangesMade { get; private set; }

    /// <summary>Something was still on its way at the last start, and the server has refused it now.</summary>
    internal bool HasRefusedGoods { get; set; }

    /// <summary>Something was still on its way so long ago that the server can't say any more whether it has carried it out.</summary>
    internal bool HasUnknownEnds => unknownEnds.Count > 0;

    /// <summary>The server has failed over a call, which is kept for the next start.</summary>
    internal event Action<UnansweredCall>? OnLeftOpen;

    /// <summary>The server has answered such a call after all, so its books have changed since they were read.</summary>
    internal event Action? OnClosed;

    /// <summary>Whether the end of this purchase is open. The server may have taken its price and granted it long before it answers.</summary>
    public bool IsOnItsWay(string goods) => open.Exists(call => (call.Goods, call.Player) == (goods, session?.UserId));

    /// <summary>The same call, if its end is open. Sending it again has it carried out once, and paid once.</summary>
    private UnansweredCall? FindOpen(string procedure, string payload, CallKind kind) =>
        open.Find(call => (call.Procedure, call.Player) == (procedure, session?.UserId) && unanswered.MayRepeat(call)
            && (kind.Goods != "" ? call.Goods == kind.Goods : (kind.GivesWay || kind.IsWithdrawn) && call.Payload == payload));

    /// <summary>Called when the player is told of <see cref="HasUnknownEnds"/>.</summary>
    internal void ForgetUnknownEnds()
    {
        unknownEnds.ForEach(Forget);
        unknownEnds.Clear();
    }

    /// <summary>Sends a call that stays on the disk until its end is known.</summary>
    /// <param name="after">The call is sent when this task is over, but written to the disk at once.</param>
    private async Task<string> CallAndKeep(UnansweredCall call, CallKind kind, Task? after)
    {
        try
        {
            // The call may have to wait until it is sent, or may not be sent before the next login.
            if (after is { IsCompleted: false } || netManager.IsBusy || IsSessionRevoked)
                await Outside(() => Keep(call));
            if (after is { IsCompleted: false })
                await after.WhenOver();
            if (kind.GivesWay)
                open.FindAll(older => older.Procedure == call.Procedure && older != call).ForEach(Forget);

            call = await Date(call);
            string answer = await netManager.Run(() => Send(call, session!));
            if (open.Remove(call))
                OnClosed.Raise();
            return answer;
        }
        catch (Exception failure)
        {
            switch (kind.Judge(failure))
            {
                case CallFate.Open:
                    return await FindOut(call, kind, (TolvikException)failure, session!);
                case CallFate.Over:
                    Forget(call);
                    break;
            }

            throw;
        }
        finally
        {
            ChangesMade++;
        }
    }

    /// <summary>Makes an attempt at a call, and forgets it when the answer is there.</summary>
    private Task<string> Send(UnansweredCall call, ISession entered)
    {
        // One id for all attempts, even after a long pause, so that the server doesn't act twice.
        IdempotencyHandler.BeginCall(call.Id);
        return HandleNakamCalls(async () =>
        {
            await Keep(call);
            string reply = (await client.RpcAsync(entered, call.Procedure, call.Payload)).Payload;
            _ = unanswered.Forget(call.Key);
            return reply;
        });
    }

    /// <summary>Ends a call over which the server has failed, as its kind says.</summary>
    /// <returns>The answer, if only that was lost.</returns>
    private async Task<string> FindOut(UnansweredCall call, CallKind kind, TolvikException failure, ISession entered)
    {
        CallEnd? end = await Withdraw(call, entered);
        if (end == null || (end.status == 0 && !kind.IsWithdrawn))
        {
            if (!open.Contains(call))
                open.Add(call);

            // The server may forget the call's id now: the next attempt has another one.
            if (end != null)
                await Change(call, call.BeginAnew());
            // The player hears that it is on its way. That holds, even if the server has withdrawn it.
            else if (call.IsWithdrawn)
                await Change(call, call with { IsWithdrawn = false });
            OnLeftOpen?.Invoke(call);
            throw new TolvikException(failure.Message, TolvikErrorCode.Unanswered, failure);
        }

        bool wasOpen = open.Contains(call);
        Forget(call);
        if (wasOpen)
            OnClosed.Raise();
        return end.status switch
        {
            0 => throw new TolvikException(failure.Message, TolvikErrorCode.Withdrawn, failure),
            OK => end.text,
            _ => await HandleNakamCalls(() => Task.FromException<string>(new ApiResponseException(end.status, end.text, end.code)))
        };
    }

    /// <summary>
    /// Asks what came of a call, which the server may not carry out from then on if it hasn't done so yet. Null if it can't say it either. It is asked
    /// once, because the player has waited for long.
    /// </summary>
    private async Task<CallEnd?> Withdraw(UnansweredCall call, ISession entered)
    {
        IdempotencyHandler.BeginCall(IdempotencyHandler.NewId());
        TimeSpan age = (game.Clock.Provider.GetUtcNow() - call.At!.Value).Duration();
        string question = Json.Write(new
        {
            procedure = call.Procedure,
            key = call.Id,
            is_withdrawn = true,
            seconds_ago = (long)Math.Ceiling(age.TotalSeconds)
        });
        try
        {
            return Json.Read<CallEnd>((await Outside(() => client.RpcAsync(entered, "SettleCall", question))).Payload);
        }
        catch (Exception failure)
        {
            disposal.Token.ThrowIfCancellationRequested();
            game.Note($"What came of {call.Procedure} can't be found out: {failure.Message}");
            return null;
        }
    }

    /// <summary>
    /// Repeats the player's unanswered calls in their order. True when there were any: the data that the login has returned may be outdated then.
    /// </summary>
    private async Task<bool> SendUnanswered(ISession entered)
    {
        List<UnansweredCall> calls = await Outside(() => Task.FromResult(unanswered.Of(entered.UserId)));
        calls.RemoveAll(call => !repeated.Add(call.Key));
        foreach (UnansweredCall call in calls)
        {
            // What was paid for with money is asked for again by its receipt, so nothing has to be said.
            bool isToldOf = call.Procedure != GRANT_STORE_PURCHASE;
            if (!unanswered.MayRepeat(call))
            {
                game.Note($"{call.Procedure}, unanswered when the game ended, is too old to be repeated");
                // The server has forgotten it, also if the clock is set back later.
                if (isToldOf && call.IsMissed)
                    unknownEnds.Add(await Change(call, call with { At = DateTimeOffset.MinValue }));
                else
                    Forget(call);
                continue;
            }

            try
            {
                HasRefusedGoods |= IsRejectedBuildAll(call, await Repeat(call, entered));
                game.Note($"{call.Procedure}, unanswered when the game ended, was repeated and has succeeded");
                answeredLate.Add(call);
                Forget(call);
            }
            catch (Exception failure) when (CallKind.Deed.Judge(failure) == CallFate.Over)
            {
                game.Note($"{call.Procedure}, unanswered when the game ended, was repeated and refused: {failure.Message}");
                HasRefusedGoods |= isToldOf && call.Goods != "";
                Forget(call);
            }
            catch (TolvikException failure)
            {
                game.Note($"{call.Procedure} is still unanswered, and will be repeated at the next start: {failure.Message}");
            }
        }

        return calls.Count > 0;
    }

    private async Task<string> Repeat(UnansweredCall call, ISession entered)
    {
        call = await Date(call);
        try
        {
            // Each attempt delays the start, so after one failure the procedure's other calls get a single one. So does a call over which the server
            // has failed at an earlier start, as it may always do so.
            return call.EarlierIds > 1 || open.Exists(failed => failed.Procedure == call.Procedure)
                ? await Send(call, entered) : await netManager.Run(() => Send(call, entered));
        }
        catch (ApiResponseException refusal) when (refusal.GrpcStatusCode == WITHDRAWN && !call.IsWithdrawn)
        {
            // The game has withdrawn it, and ended before it could note that.
            return await Repeat(await Change(call, call.BeginAnew()), entered);
        }
        catch (TolvikException failure) when (CallKind.Deed.Judge(failure) == CallFate.Open)
        {
            return await FindOut(call, CallKind.Deed, failure, entered);
        }
        catch (TolvikException failure) when (CallKind.Deed.Judge(failure) == CallFate.Kept)
        {
            open.Add(call);
            throw;
        }
    }

    /// <summary>Notes when a call is first sent under its present id, before that happens.</summary>
    private async Task<UnansweredCall> Date(UnansweredCall call) =>
        call.At == null ? await Change(call, call with { At = game.Clock.Provider.GetUtcNow() }) : call;

    private async Task<UnansweredCall> Change(UnansweredCall call, UnansweredCall changed)
    {
        int place = open.IndexOf(call);
        if (place >= 0)
            open[place] = changed;
        await Outside(async () =>
        {
            await unanswered.Change(changed);
            return true;
        });
        return changed;
    }

    private async Task<bool> Keep(UnansweredCall call)
    {
        await unanswered.Keep(call);
        return true;
    }

    private void Forget(UnansweredCall call)
    {
        open.RemoveAll(known => known.Key == call.Key);
        Task.Run(() => unanswered.Forget(call.Key)).Forget("Forgetting an answered call");
    }

    /// <summary>What came of a call. The members have the names of the server's fields.</summary>
    /// <param name="status">That of the server's answer; 0 if the call hasn't been carried out, or has changed nothing.</param>
    private sealed record CallEnd(int status, string text, int code);
}
