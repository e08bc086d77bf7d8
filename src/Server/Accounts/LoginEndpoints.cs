using System.Text;
using System.Text.Json.Serialization;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;

namespace Kestrane.Server;

/// <summary>Answers the calls that start, renew and end logins.</summary>
internal sealed class LoginEndpoints(Gate gate, Tokens tokens, Logins logins, Database database, Callers callers) : IEndpoints
{
    private const string CREATE = "create";

    /// <summary>The login's variables are part of each token, so each call sends them.</summary>
    private const int MAX_VARIABLE_BYTES = 4096;

    public void Map(IEndpointRouteBuilder routes)
    {
        routes.MapPost("/v2/account/authenticate/device", context => Enter(context, Logins.DEVICE));
        routes.MapPost("/v2/account/authenticate/facebook", context => Enter(context, Logins.FACEBOOK));
        routes.MapPost("/v2/account/authenticate/apple", context => Enter(context, Logins.APPLE));
        routes.MapPost("/v2/account/session/refresh", Refresh);
        routes.MapPost("/v2/session/logout", LogOut);
    }

    private async Task Enter(HttpContext context, string kind)
    {
        EnterRequest request = await Read(context, (store, shown) => Logins.FindId(store, kind, SecretOf(kind, shown)));
        IQueryCollection query = context.Request.Query;
        // Players are created unless the caller says "create=false".
        bool create = !query.ContainsKey(CREATE) || string.Equals(query[CREATE], "true", StringComparison.OrdinalIgnoreCase);
        string? secret = SecretOf(kind, request);
        Dictionary<string, string> variables = request.Variables ?? [];
        if (kind == Logins.APPLE && secret != null)
            variables["apple_identity_token"] = secret;

        await Http.Write(context, await database.Run(store =>
        {
            (PlayerSession player, bool isNew) = logins.Enter(store, kind, secret, create, query["username"], new Arrival(callers.Find(context)))
                ?? throw Refusal.NotFound("User account not found");
            return logins.Start(player, isNew, variables);
        }, Logins.LineOf(kind, secret)));
    }

    private async Task Refresh(HttpContext context)
    {
        EnterRequest request = await Read(context, (_, shown) => tokens.Read(shown.Token, Token.REFRESH).Player);
        await Http.Write(context, await database.Run(
            store => logins.Renew(store, request.Token, request.Variables), tokens.Read(request.Token, Token.REFRESH).Player));
    }

    private async Task LogOut(HttpContext context)
    {
        Token token = gate.ReadToken(context);
        LogOutRequest request = await Http.Read<LogOutRequest>(context);
        await database.Run(store =>
        {
            logins.Check(store, token);
            logins.End(store, token);
            // The refresh token may stem from another login of the same player.
            if (!string.IsNullOrEmpty(request.RefreshToken)
                && tokens.Read(request.RefreshToken, Token.REFRESH) is Token refresh
                && refresh.Player == token.Player && refresh.Login != token.Login)
                logins.End(store, refresh);
        });
        await Http.Write(context, new { });
    }

    private static string? SecretOf(string kind, EnterRequest request) => kind == Logins.DEVICE ? request.Id : request.Token;

    /// <param name="findKnown">See <see cref="Gate.ReadWithKey"/>.</param>
    private async Task<EnterRequest> Read(HttpContext context, Func<Store, EnterRequest, string?> findKnown)
    {
        EnterRequest request = await gate.ReadWithKey(context, findKnown);
        if (request.Variables?.Sum(variable => Encoding.UTF8.GetByteCount(variable.Key + variable.Value)) > MAX_VARIABLE_BYTES)
            throw Refusal.Invalid("The login's variables are too long");
        return request;
    }

    private sealed record EnterRequest(
        string? Id = null, string? Token = null, [property: JsonPropertyName("vars")] Dictionary<string, string>? Variables = null);

    private sealed record LogOutRequest([property: JsonPropertyName("refresh_token")] string? RefreshToken = null);
}
