using System.Collections.Concurrent;
using System.Net;
using System.Text;

namespace Kestrane.Stage;

/// <summary>
/// Causes faults between the game and the server. Which calls are affected depends only on the seed, the call's name and how often it was
/// made, so neither threads nor other calls have an influence.
/// </summary>
/// <param name="killServer">Restarts the server, and returns when it is running again.</param>
/// <param name="killGame">Stores a copy of the game's data in the state that a crash would leave.</param>
internal sealed class TroubledLine(int seed, Trouble trouble, Action killServer, Action killGame)
{
    private const string CALLS = "/v2/rpc/";

    /// <summary>On average, one of this many calls is hit by each kind of fault.</summary>
    private const int CALLS_PER_TROUBLE = 150, CALLS_PER_KILL = 600;

    /// <summary>Prefixes of calls that only read. They are never refused or garbled, because the game can't go on without their answers.</summary>
    private static readonly string[] questions = ["Get", "Fetch", "Find"];

    private readonly ConcurrentDictionary<string, int> counts = [];
    private readonly Action killServer = killServer, killGame = killGame;

    /// <summary>Counts the server's restarts.</summary>
    private int lives;

    /// <summary>All procedures that the game has called, for <see cref="FailOver"/>.</summary>
    private readonly ConcurrentDictionary<string, bool> known = [];

    /// <summary>The procedure over which the server fails, and whether it carries its calls out and only the answers are lost.</summary>
    private (string Call, bool LosesAnswer)? failing;
    private int failures;

    /// <summary>The number of calls that are about to restart the server.</summary>
    private int serversEnding;

    /// <summary>Whether the game was killed during a call. It gets no more answers then.</summary>
    public bool IsGameDead { get; private set; }

    /// <summary>All faults so far, for messages about failures.</summary>
    public ConcurrentQueue<(Trouble Kind, string Call)> Past { get; } = [];

    /// <summary>Whether the board is open. There are no faults before that, because no habit handles a failed start.</summary>
    public bool IsOnBoard { get; set; }

    /// <summary>Waits until the server is running again, because no game can start without it.</summary>
    public void BeginGame()
    {
        SpinWait.SpinUntil(() => Volatile.Read(ref serversEnding) == 0);
        IsGameDead = false;
    }

    /// <summary>Lets the server fail over one of the procedures that the game has called, until <see cref="Mend"/>. Returns its name.</summary>
    public string? FailOver(Random luck)
    {
        string[] calls = [.. known.Keys.Order(StringComparer.Ordinal)];
        failures = 0;
        failing = calls.Length == 0 ? null : (calls[luck.Next(calls.Length)], luck.Next(2) == 0);
        return failing?.Call;
    }

    /// <summary>The server works again. Returns how often it has failed.</summary>
    public int Mend()
    {
        failing = null;
        return failures;
    }

    public HttpMessageHandler Wrap(HttpMessageHandler inner) => new Handler(this, inner);

    private Trouble Draw(string path, out bool isCarriedOut)
    {
        string call = path.StartsWith(CALLS, StringComparison.Ordinal) ? path[CALLS.Length..] : "";
        int count = call == "" || !IsOnBoard ? 0 : counts.AddOrUpdate(call, 1, (_, before) => before + 1);
        var luck = new Random(Hash($"{seed} {call} {count}"));
        isCarriedOut = luck.Next(2) == 0;
        if (count == 0)
            return Trouble.None;

        foreach (Trouble kind in Enum.GetValues<Trouble>().Where(kind => int.IsPow2((int)kind)))
        {
            bool isKill = kind is Trouble.KilledGame or Trouble.KilledServer;
            if (kind is Trouble.Refusals or Trouble.GarbledAnswers
                && questions.Any(beginning => call.StartsWith(beginning, StringComparison.Ordinal)))
                continue;
            if (luck.Next(isKill ? CALLS_PER_KILL : CALLS_PER_TROUBLE) != 0 || !trouble.HasFlag(kind) || kind == Trouble.ClosedGame)
                continue;

            Past.Enqueue((kind, $"{call} number {count}"));
            return kind;
        }

        return Trouble.None;
    }

    /// <summary>A hash that is the same in every run; <see cref="string.GetHashCode()"/> isn't.</summary>
    private static int Hash(string text) => text.Aggregate(17, (hash, letter) => unchecked(hash * 31 + letter));

    private sealed class Handler(TroubledLine line, HttpMessageHandler inner) : DelegatingHandler(inner)
    {
        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellation)
        {
            ThrowIfDead();
            string path = request.RequestUri!.AbsolutePath;
            if (path.StartsWith(CALLS, StringComparison.Ordinal))
                line.known[path[CALLS.Length..]] = true;
            if (line.failing is { } fault && path == CALLS + fault.Call)
            {
                Interlocked.Increment(ref line.failures);
                return await Send(request, fault.LosesAnswer ? Trouble.LostAnswers : Trouble.Errors, isCarriedOut: true, cancellation);
            }

            Trouble kind = line.Draw(path, out bool isCarriedOut);
            if (kind != Trouble.KilledServer)
                return await Send(request, kind, isCarriedOut, cancellation);

            Interlocked.Increment(ref line.serversEnding);
            try
            {
                return await Send(request, kind, isCarriedOut, cancellation);
            }
            finally
            {
                Interlocked.Decrement(ref line.serversEnding);
            }
        }

        private async Task<HttpResponseMessage> Send(HttpRequestMessage request, Trouble kind, bool isCarriedOut, CancellationToken cancellation)
        {
            if (kind == Trouble.Errors)
                return Reply(HttpStatusCode.InternalServerError, """{"code":13,"message":"Something went wrong","number":13}""");
            if (kind == Trouble.Refusals)
                return Reply(HttpStatusCode.NotFound, """{"code":5,"message":"Not here","number":5}""");

            bool isKill = kind is Trouble.KilledGame or Trouble.KilledServer;
            if (kind == Trouble.LostRequests || (isKill && !isCarriedOut))
                Lose(kind);

            int life = line.lives;
            HttpResponseMessage response = await base.SendAsync(request, cancellation);
            ThrowIfDead();
            if (kind == Trouble.None && life == line.lives)
                return response;

            response.Dispose();
            if (kind == Trouble.GarbledAnswers)
                return Reply(HttpStatusCode.OK, """{"payload":"{"}""");

            Lose(kind);
            return response;
        }

        private static HttpResponseMessage Reply(HttpStatusCode status, string text) =>
            new(status) { Content = new StringContent(text, Encoding.UTF8, "application/json") };

        [DoesNotReturn]
        private void Lose(Trouble kind)
        {
            if (kind == Trouble.KilledGame)
            {
                line.killGame();
                line.IsGameDead = true;
            }

            ThrowIfDead();

            if (kind == Trouble.KilledServer)
            {
                Interlocked.Increment(ref line.lives);
                line.killServer();

                // Calls made during the restart may have reached the old server.
                Interlocked.Increment(ref line.lives);
            }

            throw new HttpRequestException("The line was cut");
        }

        /// <summary>Throws an exception other than a network failure, which the game would retry.</summary>
        private void ThrowIfDead() => ObjectDisposedException.ThrowIf(line.IsGameDead, this);
    }
}
