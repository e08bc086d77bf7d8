using Kestrane.Rules;
using Nakama;

namespace Kestrane.Tolvik;

/// <summary>
/// A mini-game that runs on the server: it joins its match, asks for one move after the other, and quits. If the server has to end the match, the
/// game continues in a new one, where the moves that were asked for meanwhile are answered.
/// </summary>
public abstract class SocialGame
{
    /// <summary>The timeout for each of the server's answers.</summary>
    private static readonly TimeSpan patience = TimeSpan.FromSeconds(30);

    /// <summary>The socket, from joining the match until leaving it.</summary>
    private SocketWrapper? line;
    private Task renewal = Task.CompletedTask;

    /// <summary>
    /// Some networks don't allow open connections. The match is then played by single calls, which wait by themselves while the network is down.
    /// </summary>
    private bool isByCalls;

    /// <param name="client">Null for a scripted game, which has no match and never asks the server.</param>
    /// <param name="socialId">The server's name for the kind of game.</param>
    protected SocialGame(Client? client, string matchId, string socialId)
    {
        Client = client;
        MatchId = matchId;
        Id = socialId;
    }

    public string Id { get; }
    public string MatchId { get; private set; }

    /// <summary>Raised when the server has ended the match, and a new one is being created. Moves wait until the task completes.</summary>
    public event Action<Task>? OnMatchTerminate;

    /// <summary>The server has closed the match for good. Nothing is asked any more when the player leaves.</summary>
    public bool IsClosed { get; set; }

    protected Client? Client { get; }
    protected bool IsScripted => Client == null;
    protected virtual TimeProvider Clock => Client!.Clock;

    /// <summary>Leaves the match in any state, without telling the server.</summary>
    public void LeaveMatch()
    {
        if (line == null)
            return;

        line.OnMatchTerminate -= Renew;
        line.QuitMatch();
        line = null;
    }

    /// <summary>Joins the match and returns its initial state.</summary>
    protected async Task<T> JoinMatch<T>()
    {
        SocketWrapper joined = line = Client!.SocketWrapper!;
        joined.OnMatchTerminate += Renew;
        try
        {
            return Read<T>(await Join(joined));
        }
        catch
        {
            LeaveMatch();
            throw;
        }
    }

    /// <summary>Creates the match from the raid that was found.</summary>
    protected async Task CreateMatch() => MatchId = await Client!.CreateMatch(MatchId, Id.ToLowerInvariant());

    /// <summary>Asks the server for a move. It is carried out only once, even if the connection is lost meanwhile.</summary>
    /// <param name="data">The move's parameters: <c>("bet", 5)</c>.</param>
    protected async Task<T> Ask<T>(long operation, params IEnumerable<(string Key, object? Value)> data) =>
        Read<T>(await Ask(operation, data));

    /// <summary>Like the overload above, for answers whose operation code matters.</summary>
    protected async Task<MatchState> Ask(long operation, params IEnumerable<(string Key, object? Value)> data)
    {
        SocketWrapper joined = line ?? throw new InvalidOperationException($"{Id} isn't in a match.");
        var move = data.ToDictionary(entry => entry.Key, entry => entry.Value);
        move[SocketWrapper.MESSAGE_ID] = Guid.NewGuid().ToString();
        if (!isByCalls)
        {
            try
            {
                return await InTime(joined.SendMatchStateAsync(operation, move)) ?? throw NoAnswer();
            }
            catch (Exception failure) when (line == joined && !joined.IsOpen && failure is not OperationCanceledException)
            {
                // Without any network, the player decides whether to try again or to leave.
                if (await Client!.MeasureRoundTrip() == 0)
                    throw;

                // The player has come into such a network during the match. The server knows the move by its id.
                isByCalls = true;
            }
        }

        return await Client!.SendMatchState(MatchId, operation, move);
    }

    /// <summary>Asks for the last move, and leaves the match even if there is no answer.</summary>
    protected async Task<T> QuitGame<T>(long operation, params IEnumerable<(string Key, object? Value)> data)
    {
        try
        {
            return IsClosed ? default! : await Ask<T>(operation, data);
        }
        finally
        {
            LeaveMatch();
        }
    }

    protected T Read<T>(MatchState? state) => Json.Read<T>((state ?? throw NoAnswer()).Text) ?? throw NoAnswer();

    private async Task<MatchState?> Join(SocketWrapper joined)
    {
        isByCalls = false;
        if (!joined.IsOpen)
            await Task.WhenAny(joined.ReturnFromBackground(), Task.Delay(TimeSpan.FromSeconds(SocketWrapper.PATIENCE_SECONDS), Client!.Clock));
        if (joined.IsOpen)
        {
            try
            {
                return await InTime(joined.JoinMatchAsync(MatchId));
            }
            catch (Exception failure) when (line == joined && !joined.IsOpen && failure is not OperationCanceledException)
            {
                // The connection has reported the failure already.
            }
        }

        isByCalls = true;
        return new MatchState(0, await Client!.JoinMatch(MatchId));
    }

    private Task<MatchState?> InTime(Task<MatchState?> answer) => answer.WaitAsync(patience, Client!.Clock);

    private TimeoutException NoAnswer() => new($"The server gave no answer in the match of {Id}.");

    private void Renew(string ended)
    {
        if (ended != MatchId || !renewal.IsCompleted)
            return;

        renewal = RecreateMatch();
        renewal.Forget($"Going on with {Id} in a new match");
        OnMatchTerminate.Raise(renewal);
    }

    private async Task RecreateMatch()
    {
        SocketWrapper joined = line!;
        string next;
        try
        {
            next = await (OutcomeIds.IsRaid(Id) ? Client!.RecreateMatch(MatchId, Id) : Client!.RecreateMinigame(MatchId, Id));
        }
        catch (ApiResponseException refusal) when (!OutcomeIds.IsRaid(Id) && refusal.Message == RefusalTexts.MATCH_NOT_FOUND)
        {
            // The event has ended while the player was away, or was taken out of the content. Its scene leads them home.
            IsClosed = true;
            joined.GiveUpMatch(refusal);
            return;
        }

        // The player may have left meanwhile.
        if (line != joined)
            return;

        joined.QuitMatch();
        MatchId = next;
        await joined.JoinMatchAsync(next);
    }
}
