using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Serialization;

namespace Kestrane.Server;

/// <summary>
/// Accounts with a name and a passphrase, by which players find their island again on other devices. Each sign-in has a token of its own,
/// which the game then shows as that of a social account.
/// </summary>
internal sealed class SignIns(Database database, Passphrases passphrases, Profiles profiles, Logins logins, TimeProvider clock)
{
    private const string PREFIX = "furrowmint.";
    private const int TOKEN_BYTES = 32;
    private const int TOKEN_DAYS = 90;
    private const int SHORTEST_NAME = 3, LONGEST_NAME = 24;
    private const int SHORTEST_PASSPHRASE = 8, LONGEST_PASSPHRASE = 200;

    /// <summary>The limit for one device, and the limit for one account from all devices on which it isn't played.</summary>
    private const int MOST_TRIES = 8, MOST_TRIES_OF_STRANGERS = 20;

    /// <summary>A single device can't use up the limit of an account, so it can't keep the owner from signing in on a new device.</summary>
    private static readonly TimeSpan usualPace = TimeSpan.FromSeconds(10), paceOfStrangers = TimeSpan.FromSeconds(2);

    /// <summary>How long a new account can stay without an island. After that, its name is free again.</summary>
    private static readonly TimeSpan keptUnused = TimeSpan.FromDays(1);

    /// <summary>How long nobody else can take the name of an account whose island was deleted, and pass for its player.</summary>
    private static readonly TimeSpan keptReserved = TimeSpan.FromDays(30);

    private readonly Allowances tries = new(MOST_TRIES, usualPace, clock), successes = new(MOST_TRIES, usualPace, clock);
    private readonly Allowances triesOfUnknown = new(MOST_TRIES, usualPace, clock), triesOfCallers = new(MOST_TRIES, usualPace, clock);
    private readonly Allowances triesOfStrangers = new(MOST_TRIES_OF_STRANGERS, paceOfStrangers, clock);

    /// <summary>Whether the token has the form of this server's, even if it has ended.</summary>
    public static bool IsToken(string? text) => text?.StartsWith(PREFIX, StringComparison.Ordinal) == true;

    /// <summary>The id of the account that the token stands for, or null when it has ended.</summary>
    public static string? FindAccount(Store store, string token) =>
        store.Value<string>("SELECT account FROM account_tokens WHERE hash = ?1 AND expires > ?2", HashOf(token), Now);

    /// <summary>The id of the account with which the player can sign in; null without one.</summary>
    public static string? FindAccountOf(Store store, string player) => store.Value<string>(
        "SELECT id FROM accounts WHERE id IN (SELECT value FROM identities WHERE player = ?1 AND kind = ?2)", player, Logins.FACEBOOK);

    /// <summary>Refuses another account for the island of a player who has one.</summary>
    public static void CheckIsFree(Store store, string player)
    {
        if (FindAccountOf(store, player) is { } account)
        {
            throw Refusal.NotNow(
                $"The island on this device belongs to {NameOf(store, account, player)}. "
                + "To begin your own, play as a guest and choose \"Sign out\" in the settings.");
        }
    }

    /// <summary>Ends the sign-ins of a player whose island is deleted, and keeps the account's name from others for a while.</summary>
    public static void Reserve(Store store, string player)
    {
        if (FindAccountOf(store, player) is not { } account)
            return;

        store.Execute("DELETE FROM account_tokens WHERE account = ?1", account);
        store.Execute("UPDATE accounts SET reserved_until = ?2 WHERE id = ?1", account, Now + (long)keptReserved.TotalSeconds);
    }

    /// <summary>The name of the player's account, for the question whether to sign out; empty without one.</summary>
    [Procedure("GetAccountName")]
    public string GetAccountName(PlayerSession player) =>
        FindAccountOf(player.Store, player.Id) is { } account ? NameOf(player.Store, account, player.Id) : "";

    /// <summary>Returns the refusal on which the game forgets the token, so that the player can sign in again.</summary>
    public static Refusal Ended() => Refusal.NotNow("You are signed out. Please sign in again.");

    public static void End(Store store, string token) => store.Execute("DELETE FROM account_tokens WHERE hash = ?1", HashOf(token));

    /// <param name="device">Identifies the player who signs in. The server doesn't know a new one, nor one on which somebody has signed out.</param>
    /// <param name="caller">
    /// See <see cref="Callers"/>. Unknown devices have no limit of their own: anybody can make them up. Those of unknown callers share one for each
    /// account, so that a flood of guesses leaves all others alone.
    /// </param>
    public async Task<SignedIn> Enter(string device, string caller, string name, string passphrase)
    {
        (string? player, Account? account) = await database.Run(store => (Logins.FindId(store, Logins.DEVICE, device), Find(store, KeyOf(name))));
        Allowance own = Take(player != null ? tries.Of(player) : triesOfUnknown.Of(caller != "" ? caller : account?.Id ?? ""));
        if (account == null)
            throw Wrong();

        // Anybody can begin many islands, and would otherwise use up the account's limit with them, so that its owner couldn't sign in elsewhere.
        bool isStranger = player == null || account.Player != player;
        Allowance? ofCaller = isStranger && caller != "" ? Take(triesOfCallers.Of($"{caller} {account.Id}")) : null;
        Allowance? strangers = isStranger ? Take(triesOfStrangers.Of(account.Id)) : null;
        if (passphrase.Length > LONGEST_PASSPHRASE || !await passphrases.Matches(passphrase, account.Passphrase))
            throw Wrong();

        ofCaller?.GiveBack();
        strangers?.GiveBack();
        // Players who sign in don't keep others at their address from it, but nobody can do so without end: each time costs work and a stored token.
        if (player == null && successes.Of(account.Id).TryTake())
            own.GiveBack();
        return await database.Run(store =>
        {
            if (Find(store, account.Name) != account)
                throw Wrong();
            // The game links an account without an island to the one on this device.
            if (account.Player == null && player != null)
                CheckIsFree(store, player);
            return Issue(store, account.Id);
        });
    }

    /// <summary>Creates an account.</summary>
    public async Task<SignedIn> Join(string device, string name, string passphrase)
    {
        string key = KeyOf(name);
        if (key.Length is < SHORTEST_NAME or > LONGEST_NAME || !key.All(letter => char.IsLetterOrDigit(letter) || " .-_".Contains(letter)))
            throw Refusal.Invalid($"A name has {SHORTEST_NAME} to {LONGEST_NAME} letters and numbers.");

        Check(passphrase);
        string player = await database.Run(store =>
        {
            string found = FindPlayer(store, device);
            CheckIsFree(store, found);
            return found;
        });
        Take(tries.Of(player));
        string kept = await passphrases.Hash(passphrase);
        return await database.Run(store =>
        {
            const string UNUSED = """
                DELETE FROM accounts
                WHERE created < ?1 AND reserved_until < ?2 AND NOT EXISTS (SELECT 1 FROM identities WHERE kind = ?3 AND value = accounts.id)
                """;
            store.Execute(UNUSED, Now - (long)keptUnused.TotalSeconds, Now, Logins.FACEBOOK);
            if (Find(store, key) != null)
                throw Refusal.Taken("This name is taken. Please choose another one.");

            string id = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(TOKEN_BYTES));
            store.Execute("INSERT INTO accounts (id, name, passphrase, created) VALUES (?1, ?2, ?3, ?4)", id, key, kept, Now);
            if (new Players(store).Find(player) is { } joining && Logins.FacebookId(joining) == null)
                profiles.CallLikeAccount(joining, name.Trim());
            return Issue(store, id);
        });
    }

    /// <summary>
    /// Changes the passphrase from a device that is signed in. All other devices have to sign in again, also one with a stolen token or a login of
    /// its own.
    /// </summary>
    /// <param name="device">The id of the caller's device, which stays linked to the island if it is.</param>
    /// <param name="sessions">The tokens with which the caller goes on playing.</param>
    public async Task<SignedIn> ChangePassphrase(string token, string? device, string passphrase, IReadOnlyList<string> sessions)
    {
        Check(passphrase);
        string account = await database.Run(store => FindAccount(store, token)) ?? throw Ended();
        Take(tries.Of(account));
        string kept = await passphrases.Hash(passphrase);
        return await database.Run(store =>
        {
            if (FindAccount(store, token) != account)
                throw Ended();

            store.Execute("UPDATE accounts SET passphrase = ?2 WHERE id = ?1", account, kept);
            store.Execute("DELETE FROM account_tokens WHERE account = ?1", account);
            if (FindPlayerOf(store, account) is { } player)
                logins.EndOthers(store, player, account, device, sessions);
            return Issue(store, account);
        });
    }

    // Like login tokens, sign-ins go by the system's clock and not by the game's.
    private static long Now => TimeProvider.System.GetUtcNow().ToUnixTimeSeconds();

    private static SignedIn Issue(Store store, string account)
    {
        string token = PREFIX + Base64Url.EncodeToString(RandomNumberGenerator.GetBytes(TOKEN_BYTES));
        store.Execute("DELETE FROM account_tokens WHERE expires <= ?1", Tokens.LongExpired());
        store.Execute(
            "INSERT INTO account_tokens VALUES (?1, ?2, ?3)", HashOf(token), account, Now + (long)TimeSpan.FromDays(TOKEN_DAYS).TotalSeconds);
        return new SignedIn(token);
    }

    private static string FindPlayer(Store store, string device) =>
        Logins.FindId(store, Logins.DEVICE, device) ?? throw Refusal.NotNow("This device isn't known here yet. Please start the game again.");

    private static Account? Find(Store store, string key) => store
        .Rows("SELECT id, name, passphrase FROM accounts WHERE name = ?1",
            row => new Account(row.GetString(0), row.GetString(1), row.GetString(2), null), key)
        .Select(account => account with { Player = FindPlayerOf(store, account.Id) }).SingleOrDefault();

    private static string? FindPlayerOf(Store store, string account) =>
        store.Value<string>("SELECT player FROM identities WHERE kind = ?1 AND value = ?2", Logins.FACEBOOK, account);

    /// <summary>The account's name. It is stored in lower case, but most players are called like their account.</summary>
    private static string NameOf(Store store, string account, string player)
    {
        string name = store.Value<string>("SELECT name FROM accounts WHERE id = ?1", account)!;
        return store.Value<string>("SELECT display_name FROM players WHERE id = ?1 AND lower(display_name) = ?2", player, name) ?? name;
    }

    /// <summary>Names are compared without case and outer spaces.</summary>
    private static string KeyOf(string name) => name.Trim().ToLowerInvariant();

    private static void Check(string passphrase)
    {
        if (passphrase.Length is < SHORTEST_PASSPHRASE or > LONGEST_PASSPHRASE)
            throw Refusal.Invalid($"A passphrase has at least {SHORTEST_PASSPHRASE} characters.");
    }

    private static Refusal Wrong() => Refusal.Invalid("The name or the passphrase is wrong. Are you new here?");

    private static string HashOf(string token) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(token)));

    private static Allowance Take(Allowance allowance) =>
        allowance.TryTake() ? allowance : throw new Refusal(429, 8, "Too many tries. Please wait a little.");

    private sealed record Account(string Id, string Name, string Passphrase, string? Player);
}

/// <summary>What the game stores of a sign-in.</summary>
internal sealed record SignedIn([property: JsonPropertyName("token")] string Token);
