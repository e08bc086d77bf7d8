using System.Security.Cryptography;

namespace Kestrane.Server;

/// <summary>
/// Logs players into the loyalty program without a password. The page gets a handoff, and the game confirms it for its player. Only then can
/// the page exchange it for a pair of tokens.
/// </summary>
internal sealed class LoyaltyLogins(Tokens tokens, Logins logins, Members members, TimeProvider clock)
{
    private static readonly TimeSpan handoffTime = TimeSpan.FromMinutes(5), accessTime = TimeSpan.FromHours(1), refreshTime = TimeSpan.FromDays(1);

    public Handoff Begin(Store store)
    {
        store.Execute("DELETE FROM loyalty_handoffs WHERE expires <= ?1", clock.GetUtcNow().ToUnixTimeMilliseconds());

        var handoff = new Handoff(
            (clock.GetUtcNow() + handoffTime).ToUnixTimeMilliseconds(), RandomNumberGenerator.GetHexString(32, lowercase: true));
        store.Execute("INSERT INTO loyalty_handoffs (id, expires) VALUES (?1, ?2)", handoff.AuthHandoffId, handoff.ExpiresAtMillis);
        return handoff;
    }

    /// <summary>Returns 1 when the handoff belongs to the player now, and 0 otherwise. A handoff never changes its player.</summary>
    [Procedure("LoginToLoyalty")]
    public object Confirm(PlayerSession player, HandoffRequest request)
    {
        const string CONFIRM = "UPDATE loyalty_handoffs SET player = ?2 WHERE id = ?1 AND expires > ?3 AND coalesce(player, ?2) = ?2";
        bool isConfirmed = player.Store.Execute(CONFIRM, request.AuthHandoffId, player.Id, clock.GetUtcNow().ToUnixTimeMilliseconds()) > 0;
        return new { status = isConfirmed ? 1 : 0 };
    }

    /// <summary>Exchanges a confirmed handoff for tokens. The answer may get lost, so the handoff can be used again until it expires.</summary>
    public TokenPair Enter(Store store, string handoff)
    {
        const string CONFIRMED = "SELECT player FROM loyalty_handoffs WHERE id = ?1 AND expires > ?2";
        if (store.Value<string>(CONFIRMED, handoff, clock.GetUtcNow().ToUnixTimeMilliseconds()) is not { } id
            || new Players(store).Find(id) is not { } player)
            throw new Refusal(403, 7, "The handoff isn't confirmed");

        members.Join(player);
        return Issue(player);
    }

    /// <summary>Renews a member's tokens. The old ones stay valid, because the answer may get lost.</summary>
    public TokenPair Renew(Store store, string? authToken) => Issue(Find(store, authToken, Token.LOYALTY_REFRESH));

    /// <summary>Returns the member whose token this is.</summary>
    public PlayerSession Check(Store store, string? accessToken) => Find(store, accessToken, Token.LOYALTY);

    private PlayerSession Find(Store store, string? token, string use) =>
        logins.Check(store, tokens.Read(token, use, clock.GetUtcNow()));

    private TokenPair Issue(PlayerSession player)
    {
        DateTimeOffset now = clock.GetUtcNow();
        return new TokenPair(Sign(Token.LOYALTY_REFRESH, refreshTime), Sign(Token.LOYALTY, accessTime));

        string Sign(string use, TimeSpan time) =>
            tokens.Sign(new Token((now + time).ToUnixTimeSeconds(), now.ToUnixTimeSeconds(), player.Id, player.Name, "", use, [], player.LoginRound));
    }

    internal sealed record Handoff(long ExpiresAtMillis, string AuthHandoffId);

    internal sealed record HandoffRequest(string AuthHandoffId);

    /// <param name="AuthToken">Renews both tokens.</param>
    internal sealed record TokenPair(string AuthToken, string AccessToken);
}
