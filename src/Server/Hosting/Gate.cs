using System.Security.Cryptography;
using System.Text;
using Microsoft.AspNetCore.Http;

namespace Kestrane.Server;

/// <summary>Checks who calls: logins show the server's key, everything else a login token. Only then is anybody's body read.</summary>
internal sealed class Gate(Secrets secrets, Tokens tokens, Logins logins, Database database, TimeProvider clock)
{
    /// <summary>Of all callers together. A key of four digits lasts for hours then, and one of eight letters for good.</summary>
    private const int MOST_WRONG_KEYS = 20;

    /// <summary>So long whoever guesses at the key waits for each answer.</summary>
    private static readonly TimeSpan WRONG_KEY_DELAY = TimeSpan.FromSeconds(1);

    private readonly Allowance wrongKeys = new(MOST_WRONG_KEYS, TimeSpan.FromSeconds(1), clock);

    private readonly string basic = "Basic " + Convert.ToBase64String(Encoding.UTF8.GetBytes(secrets.ServerKey + ":"));

    /// <param name="isKnown">Whether the call shows another secret of this server. Then it is heard also while somebody guesses at the key.</param>
    public Task CheckKey(HttpContext context, Func<Task<bool>>? isKnown = null) => Compare(context, "Authorization", basic, isKnown);

    /// <summary>For calls that show the key as it is, in a header of their own.</summary>
    public Task CheckBareKey(HttpContext context, string header) => Compare(context, header, secrets.ServerKey);

    public Token ReadToken(HttpContext context) => tokens.Read(ReadBearer(context), Token.ENTER);

    /// <summary>The token as it was sent, of whatever kind.</summary>
    public static string? ReadBearer(HttpContext context)
    {
        const string BEARER = "Bearer ";
        string header = context.Request.Headers.Authorization.ToString();
        return header.StartsWith(BEARER, StringComparison.Ordinal) ? header[BEARER.Length..] : null;
    }

    /// <summary>Does something for the player that the request's token speaks for, as one transaction.</summary>
    public Task<T> Enter<T>(HttpContext context, Func<PlayerSession, T> work) => Enter(ReadToken(context), work);

    /// <summary>For calls with a body, which is read between the token and this.</summary>
    public Task<T> Enter<T>(Token token, Func<PlayerSession, T> work) => database.Run(store => work(logins.Check(store, token)), token.Player);

    private async Task Compare(HttpContext context, string header, string expected, Func<Task<bool>>? isKnown = null)
    {
        // Even a right key gets no answer then, or who tries thousands at once would know it by that.
        bool isCounted = wrongKeys.TryTake();
        if (!isCounted && !(isKnown != null && await isKnown()))
            throw Refusal.Busy();

        byte[] shown = Encoding.UTF8.GetBytes(context.Request.Headers[header].ToString());
        if (CryptographicOperations.FixedTimeEquals(shown, Encoding.UTF8.GetBytes(expected)))
        {
            if (isCounted)
                wrongKeys.GiveBack();
            return;
        }

        await Task.Delay(WRONG_KEY_DELAY, TimeProvider.System, context.RequestAborted);
        throw Refusal.BadToken("The server key is wrong");
    }
}
