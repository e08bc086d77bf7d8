using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Serialization;
using Kestrane.Rules;
using Microsoft.Data.Sqlite;
using Microsoft.Extensions.Logging;

namespace Kestrane.Server;

/// <summary>Finds or makes the player behind a device or a social account, and starts, renews and ends logins.</summary>
internal sealed class Logins(
    Tokens tokens, SocialTokenCheck socialTokens, TimeProvider clock, Newcomers newcomers, Connections connections, Energy energy,
    Every<ILoginStep> steps, ILogger<Logins> log)
{
    public const string DEVICE = "device";
    public const string FACEBOOK = "facebook";
    public const string APPLE = "apple";

    /// <summary>Marks the player of the device that the server runs on. Nobody can log in with it.</summary>
    private const string HOME = "home";

    private const string GENUINE_LINK = "genuine_link";
    private const int MAX_ID_LENGTH = 4096;
    private const int MAX_NAME_LENGTH = 128;
    private const int MOST_LOG_OUTS = 50;

    private readonly Allowances logOuts = new(MOST_LOG_OUTS, TimeSpan.FromMinutes(10), clock);

    /// <summary>
    /// Returns the player, or null when the account can't be checked, or when it or the device is unknown and <paramref name="create"/> is
    /// false. A new player without a name is called by their id.
    /// </summary>
    public (PlayerSession Player, bool IsNew)? Enter(
        Store store, string kind, string? secret, bool create, string? name = null, Arrival? arrival = null)
    {
        string identity = Identity(store, kind, secret) ?? throw SignIns.Ended();
        if (!IsChecked(kind, secret))
            return null;
        if (FindId(store, kind, secret) is { } known)
            return (new Players(store).Find(known) ?? throw Refusal.Damaged(), false);
        if (!create)
            return null;

        string id = Guid.NewGuid().ToString("N");
        name = string.IsNullOrEmpty(name) ? id : name;
        if (name.Length > MAX_NAME_LENGTH)
            throw Refusal.Invalid("The user name is too long");
        if (store.Value<string>("SELECT id FROM players WHERE name = ?1", name) != null)
            throw Refusal.Taken("The user name is taken");

        PlayerSession player = newcomers.Admit(store, arrival, () => new Players(store).Create(id, name, clock.GetUtcNow()));
        store.Execute("INSERT INTO identities VALUES (?1, ?2, ?3)", kind, identity, id);
        foreach (ILoginStep step in steps)
            step.OnCreated(player);
        return (player, true);
    }

    /// <summary>
    /// Whether the secret is a device's, or one that this server or the social account's network has issued. With any other, a thief could make
    /// up a login of their own for somebody's island.
    /// </summary>
    public bool IsChecked(string kind, string? secret) =>
        kind == DEVICE || kind == FACEBOOK && SignIns.IsToken(secret) || secret != null && socialTokens(secret);

    /// <summary>
    /// The owner of a login's place in the database's queue. Devices take turns, so that one that logs in again and again doesn't keep all others
    /// out. Players' own calls wait under their ids, which look different.
    /// </summary>
    public static string LineOf(string kind, string? secret) => $"{kind} {secret}";

    /// <summary>The id of the player behind a device or social account, also when the player's data is damaged.</summary>
    public static string? FindId(Store store, string kind, string? secret) =>
        store.Value<string>("SELECT player FROM identities WHERE kind = ?1 AND value = ?2", kind, Identity(store, kind, secret));

    /// <summary>
    /// Links the device that the server runs on, when it has a new id, to the player who used the former one; if nobody knows who that was,
    /// to the only player on the server.
    /// </summary>
    public static void Recognize(Store store, string device)
    {
        string? player = FindId(store, DEVICE, device);
        if (player == null)
        {
            player = store.Value<string>("SELECT player FROM identities WHERE kind = ?1", HOME)
                ?? (store.Rows("SELECT id FROM players LIMIT 2", row => row.GetString(0)) is [var only] ? only : null);
            if (player == null)
                return;

            store.Execute("INSERT INTO identities VALUES (?1, ?2, ?3)", DEVICE, Hash(device), player);
        }

        store.Execute("INSERT OR REPLACE INTO identities VALUES (?1, '', ?2)", HOME, player);
    }

    /// <summary>Links a checked account. One of this server is never replaced by another: its player would lose the island.</summary>
    public void Link(PlayerSession player, string kind, string? secret)
    {
        Store store = player.Store;
        string identity = Identity(store, kind, secret) ?? throw SignIns.Ended();
        if (!IsChecked(kind, secret))
            throw Refusal.Invalid("The account can't be checked here");

        string? owner = FindId(store, kind, secret);
        if (owner == player.Id)
            return;
        if (owner != null)
            throw Refusal.Taken("The account belongs to another player");
        if (kind == FACEBOOK)
            SignIns.CheckIsFree(store, player.Id);

        store.Execute("DELETE FROM identities WHERE kind = ?1 AND player = ?2", kind, player.Id);
        store.Execute("INSERT INTO identities VALUES (?1, ?2, ?3)", kind, identity, player.Id);
        player.Write(GENUINE_LINK, kind, true);
    }

    /// <summary>
    /// Parts the device from the player's island, so that the next person on it begins one of their own. An island without an account stays,
    /// because nothing else leads back to it.
    /// </summary>
    [Procedure("LeaveDevice")]
    public void LeaveDevice(PlayerSession player, DeviceRequest request)
    {
        if (SignIns.FindAccountOf(player.Store, player.Id) != null)
            player.Store.Execute("DELETE FROM identities WHERE kind = ?1 AND value = ?2 AND player = ?3", DEVICE, Hash(request.Device), player.Id);
    }

    /// <summary>
    /// Ends all logins of the player, except those of the caller, and all ways to make new ones, except the account and the caller's device.
    /// </summary>
    /// <param name="sessions">The caller's tokens.</param>
    public void EndOthers(Store store, string player, string account, string? device, IEnumerable<string> sessions)
    {
        const string OTHERS = "DELETE FROM identities WHERE player = ?1 AND NOT (kind = ?2 AND value = ?3) AND NOT (kind = ?4 AND value = ?5)";
        store.Execute(OTHERS, player, FACEBOOK, account, DEVICE, string.IsNullOrEmpty(device) ? "" : Hash(device));

        // The page of the loyalty program could still exchange it for tokens of the new round.
        store.Execute("DELETE FROM loyalty_handoffs WHERE player = ?1", player);

        // Each id stands between spaces, so that no part of one is found. Loyalty tokens have no id, and end.
        string[] kept = [.. sessions.Select(tokens.TryRead).Where(token => token?.Player == player).Select(token => token!.Login)];
        store.Execute("UPDATE players SET login_round = login_round + 1, kept_logins = ?2 WHERE id = ?1", player, $" {string.Join(' ', kept)} ");
        CloseConnections(store, player, login => !kept.Contains(login));
    }

    public void Unlink(PlayerSession player, string kind, string? secret) => player.Store.Execute(
        "DELETE FROM identities WHERE kind = ?1 AND value = ?2 AND player = ?3", kind, Identity(player.Store, kind, secret), player.Id);

    /// <summary>Whether the player is linked by a token that this server or the social account's network has issued.</summary>
    public static bool HasGenuineLink(PlayerSession player, string kind) =>
        player.Read<bool>(GENUINE_LINK, kind)
        && player.Store.Value<string>("SELECT value FROM identities WHERE player = ?1 AND kind = ?2", player.Id, kind) != null;

    /// <summary>The id of the player's linked account; null without one.</summary>
    public static string? FacebookId(PlayerSession player) => player.Store.Value<string>(
        "SELECT substr(value, 1, 16) FROM identities WHERE player = ?1 AND kind = ?2", player.Id, FACEBOOK);

    public LoginReply Start(PlayerSession player, bool isNew, Dictionary<string, string> variables)
    {
        energy.GrantBelow(player, () =>
        {
            foreach (ILoginStep step in steps)
                Take(step, player, variables);
        });
        player.LastSeen = clock.GetUtcNow();
        LoginReply reply = Reply(player, Guid.NewGuid().ToString("N"), isNew, variables);
        player.Store.Execute("UPDATE players SET login_device = ?2 WHERE id = ?1", player.Id, variables.GetValueOrDefault(Tokens.DEVICE) ?? "");
        return reply;
    }

    /// <summary>Without a login nobody can play, so one feature that fails must not take all others away.</summary>
    private void Take(ILoginStep step, PlayerSession player, Dictionary<string, string> variables)
    {
        try
        {
            player.Store.Undoable(() =>
            {
                step.OnLogin(player, variables);
                return true;
            });
        }
        catch (Exception exception) when (player.Store.IsInTransaction && exception is not (DamagedPlayerException or SqliteException))
        {
            log.LogError(exception, "{Step} is left out of the login of {Player}", step.GetType().Name, player.Id);
        }
    }

    /// <summary>Renews the login's tokens. The old ones stay valid, because several calls may renew the same login at once.</summary>
    public LoginReply Renew(Store store, string? refreshToken, Dictionary<string, string>? variables)
    {
        Token token = tokens.Read(refreshToken, Token.REFRESH);
        return Reply(Check(store, token), token.Login, false, variables ?? token.Variables);
    }

    /// <summary>
    /// Returns the player of a valid token. Refuses the token when its login has ended, also because the player has gone on with another device:
    /// one that slept meanwhile still shows the old island. Both have to name their device for that.
    /// </summary>
    public PlayerSession Check(Store store, Token token)
    {
        const string STANDS = """
            SELECT id FROM players WHERE id = ?1 AND (login_round = ?3 OR (?2 <> '' AND instr(kept_logins, ' ' || ?2 || ' ') > 0))
            AND NOT EXISTS (SELECT 1 FROM ended_logins WHERE login = ?2) AND (?4 = '' OR login_device IN ('', ?4))
            """;

        // Tokens of earlier versions hold the device's id itself.
        tokens.HideDevice(token.Variables);
        string device = token.Variables.GetValueOrDefault(Tokens.DEVICE) ?? "";
        string? id = store.Value<string>(STANDS, token.Player, token.Login, token.Round, device);
        return id == null || store.DamagedPlayers.Contains(id) ? throw Refusal.BadToken(RefusalTexts.TOKEN_INVALID) : new PlayerSession(store, id);
    }

    /// <summary>
    /// Ends a login. It stays stored for years, as the machine's clock may be wrong. A player who logs out more often than anybody does loses all
    /// logins instead, which takes no room: a script could otherwise fill the disk.
    /// </summary>
    public void End(Store store, Token token)
    {
        if (!logOuts.Of(token.Player).TryTake())
        {
            store.Execute("UPDATE players SET login_round = login_round + 1, kept_logins = '' WHERE id = ?1", token.Player);
            CloseConnections(store, token.Player, _ => true);
            return;
        }

        store.Execute("DELETE FROM ended_logins WHERE until < ?1", Tokens.LongExpired());
        store.Execute("INSERT OR REPLACE INTO ended_logins VALUES (?1, ?2)", token.Login, Tokens.LastExpiry());
        CloseConnections(store, token.Player, login => login == token.Login);
    }

    /// <summary>An open connection would go on getting the player's notifications after its login has ended.</summary>
    private void CloseConnections(Store store, string player, Predicate<string> hasEnded) => store.AfterCommit(() =>
    {
        foreach (Connection open in connections.Of(player).Where(open => hasEnded(open.Token.Login)))
            open.Abort();
    });

    private LoginReply Reply(PlayerSession player, string login, bool isNew, Dictionary<string, string> variables)
    {
        tokens.HideDevice(variables);
        return new(isNew, tokens.Issue(player, login, Token.ENTER, variables), tokens.Issue(player, login, Token.REFRESH, variables));
    }

    /// <summary>
    /// Returns the text by which an identity is stored. Each device has its own token of an account on this server, so the account's id is
    /// used for these; null when the token has expired.
    /// </summary>
    private static string? Identity(Store store, string kind, string? secret) =>
        kind == FACEBOOK && SignIns.IsToken(secret) ? SignIns.FindAccount(store, secret!) : Hash(secret);

    // The id or the sign-in's token is enough to log in, so only its hash is stored.
    private static string Hash(string? secret) => secret switch
    {
        null or "" => throw Refusal.Invalid("The id is missing"),
        { Length: > MAX_ID_LENGTH } => throw Refusal.Invalid("The id is too long"),
        _ => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(secret))),
    };

    internal sealed record DeviceRequest(string Device);

    internal sealed record LoginReply(
        [property: JsonPropertyName("created")] bool IsNew,
        [property: JsonPropertyName("token")] string Token,
        [property: JsonPropertyName("refresh_token")] string RefreshToken);
}
