using System.Security.Cryptography;
using System.Text;
using Microsoft.AspNetCore.Http;

namespace Kestrane.Server;

/// <summary>Checks the caller: logins need the server's key, all other calls a login token. The body is read only after that.</summary>
internal sealed class Gate(Secrets secrets, Tokens tokens, Logins logins, Database database, Callers callers, TimeProvider clock)
{
    /// <summary>
    /// The limit for each caller. At this rate, guessing a key of four digits takes hours, and one of eight letters practically for
    /// ever.
    /// </summary>
    private const int MOST_WRONG_KEYS = 20;

    /// <summary>How long a caller with a wrong key waits for the answer.</summary>
    private static readonly TimeSpan wrongKeyDelay = TimeSpan.FromSeconds(1);

    private readonly Allowances allowances = new(MOST_WRONG_KEYS, TimeSpan.FromSeconds(1), clock);
    private readonly Allowances allowancesOfKnown = new(MOST_WRONG_KEYS, TimeSpan.FromSeconds(1), clock);

    private readonly string basic = "Basic " + Convert.ToBase64String(Encoding.UTF8.GetBytes(secrets.ServerKey + ":"));

    /// <summary>Checks the server's key, and reads the request.</summary>
    /// <param name="findKnown">Returns the id of the player or account whose device or token the request shows; null if the server knows none. Those
    /// are accepted even while the limit for wrong keys is used up, and have one of their own then.</param>
    public async Task<T> ReadWithKey<T>(HttpContext context, Func<Store, T, string?> findKnown) where T : class
    {
        T? early = null;
        await Compare(context, "Authorization", basic, async () =>
        {
            early = await Http.Read<T>(context);
            return await database.Run(store => findKnown(store, early));
        });
        return early ?? await Http.Read<T>(context);
    }

    /// <summary>Checks the key of calls that send it as it is, in a header of their own.</summary>
    public Task CheckBareKey(HttpContext context, string header) => Compare(context, header, secrets.ServerKey);

    public Token ReadToken(HttpContext context) => tokens.Read(ReadBearer(context), Token.ENTER);

    /// <summary>Returns the token from the request's header, without checking it.</summary>
    public static string? ReadBearer(HttpContext context)
    {
        const string BEARER = "Bearer ";
        string header = context.Request.Headers.Authorization.ToString();
        return header.StartsWith(BEARER, StringComparison.Ordinal) ? header[BEARER.Length..] : null;
    }

    /// <summary>Runs work for the player whose token the request has, as one transaction.</summary>
    public Task<T> Enter<T>(HttpContext context, Func<PlayerSession, T> work) => Enter(ReadToken(context), work);

    /// <summary>Runs work for a token's player. Calls with a body read the token first, then the body, and then call this.</summary>
    public Task<T> Enter<T>(Token token, Func<PlayerSession, T> work) => database.Run(store => work(logins.Check(store, token)), token.Player);

    private async Task Compare(HttpContext context, string header, string expected, Func<Task<string?>>? findKnown = null)
    {
        // Beyond the limit, even a right key gets no answer: otherwise the limit wouldn't stop a caller who tries thousands at once.
        Allowance wrongKeys = allowances.Of(callers.Find(context));
        if (!wrongKeys.TryTake())
        {
            if (findKnown == null || await findKnown() is not { } known || !(wrongKeys = allowancesOfKnown.Of(known)).TryTake())
                throw Refusal.Busy();
        }

        byte[] shown = Encoding.UTF8.GetBytes(context.Request.Headers[header].ToString());
        if (CryptographicOperations.FixedTimeEquals(shown, Encoding.UTF8.GetBytes(expected)))
        {
            wrongKeys.GiveBack();
            return;
        }

        await Task.Delay(wrongKeyDelay, TimeProvider.System, context.RequestAborted);
        throw Refusal.BadToken("The server key is wrong");
    }
}
