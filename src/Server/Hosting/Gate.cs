using System.Security.Cryptography;
using System.Text;
using Microsoft.AspNetCore.Http;

namespace Kestrane.Server;

/// <summary>Checks who calls: logins show the server's key, everything else a login token.</summary>
internal sealed class Gate(Secrets secrets, Tokens tokens, Logins logins, Database database)
{
    private readonly byte[] basic = Encoding.UTF8.GetBytes("Basic " + Convert.ToBase64String(Encoding.UTF8.GetBytes(secrets.ServerKey + ":")));

    public void CheckKey(HttpContext context)
    {
        if (!CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(context.Request.Headers.Authorization.ToString()), basic))
            throw Refusal.BadToken("The server key is wrong");
    }

    public Token ReadToken(HttpContext context)
    {
        const string BEARER = "Bearer ";
        string header = context.Request.Headers.Authorization.ToString();
        return tokens.Read(header.StartsWith(BEARER, StringComparison.Ordinal) ? header[BEARER.Length..] : null, Token.ENTER);
    }

    /// <summary>Does something for the player that the request's token speaks for, as one transaction.</summary>
    public Task<T> Enter<T>(HttpContext context, Func<PlayerSession, T> work)
    {
        Token token = ReadToken(context);
        return database.Run(store => work(logins.Check(store, token)));
    }
}
