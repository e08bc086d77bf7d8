using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>Signs and checks tokens. Their times always come from the system's clock, because the game compares them with its own.</summary>
internal sealed class Tokens(Secrets secrets)
{
    private const int ENTER_SECONDS = 2 * 60 * 60;
    private const int REFRESH_SECONDS = 30 * 24 * 60 * 60;

    /// <summary>The login variable with the device's id, and the mark of a hidden one.</summary>
    public const string DEVICE = "device_id";
    private const string HIDDEN = "hidden.";

    private static readonly string header = Base64Url.EncodeToString("""{"alg":"HS256","typ":"JWT"}"""u8);

    /// <summary>
    /// Callers see the hash of any device's id that they send. With one key for both, they could have a token of their own making signed.
    /// </summary>
    private readonly byte[] key = MakeKey(secrets, "tokens"), deviceKey = MakeKey(secrets, "devices");

    public string Issue(PlayerSession player, string login, string use, Dictionary<string, string> variables)
    {
        long now = TimeProvider.System.GetUtcNow().ToUnixTimeSeconds();
        long expires = now + (use is Token.REFRESH or Token.HOSTED ? REFRESH_SECONDS : ENTER_SECONDS);
        return Sign(new Token(expires, now, player.Id, player.Name, login, use, variables, player.LoginRound));
    }

    /// <summary>
    /// What expired before this time can be removed. It is some years back, because the machine's clock may be ahead, and what is removed then
    /// would be missing later.
    /// </summary>
    public static long LongExpired() => TimeProvider.System.GetUtcNow().AddYears(-3).ToUnixTimeSeconds();

    /// <summary>The time at which the youngest token that exists now expires.</summary>
    public static long LastExpiry() => TimeProvider.System.GetUtcNow().ToUnixTimeSeconds() + REFRESH_SECONDS;

    /// <summary>Reads a token. Refuses one that isn't signed by this server, has expired or is meant for another use.</summary>
    public Token Read(string? text, string use) => Read(text, use, TimeProvider.System.GetUtcNow());

    /// <summary>Returns the content of a token that this server has signed, whatever it is for; null if it is none, or has expired.</summary>
    public Token? TryRead(string? text) =>
        Open(text ?? "") is { } token && token.Expires > TimeProvider.System.GetUtcNow().ToUnixTimeSeconds() ? token : null;

    /// <summary>Reads a token by another clock than the system's. Only for tokens whose times the game doesn't read.</summary>
    public Token Read(string? text, string use, DateTimeOffset now)
    {
        Token? token = Open(text ?? "");
        if (token == null || token.Use != use || token.Expires <= now.ToUnixTimeSeconds())
            throw Refusal.BadToken(RefusalTexts.TOKEN_INVALID);
        return token;
    }

    /// <summary>
    /// Replaces the device's id among a login's variables by a hash that only this server makes. The id is enough to log in, and a session's token
    /// needs only something by which devices can be told apart.
    /// </summary>
    public void HideDevice(Dictionary<string, string> variables)
    {
        if (variables.GetValueOrDefault(DEVICE) is { } id && !id.StartsWith(HIDDEN, StringComparison.Ordinal))
            variables[DEVICE] = HIDDEN + Signature(id, deviceKey);
    }

    internal string Sign(Token token)
    {
        string body = $"{header}.{Base64Url.EncodeToString(Encoding.UTF8.GetBytes(Json.Write(token)))}";
        return $"{body}.{Signature(body, key)}";
    }

    private Token? Open(string text)
    {
        int end = text.LastIndexOf('.');
        int start = text.IndexOf('.') + 1;
        if (start <= 0 || end <= start)
            return null;

        string expected = Signature(text[..end], key);
        if (!CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(expected), Encoding.UTF8.GetBytes(text[(end + 1)..])))
            return null;
        return JsonSerializer.Deserialize<Token>(Base64Url.DecodeFromChars(text.AsSpan(start, end - start)), Json.Options);
    }

    private static byte[] MakeKey(Secrets secrets, string use) =>
        HMACSHA256.HashData(Encoding.UTF8.GetBytes(secrets.TokenKey), Encoding.UTF8.GetBytes(use));

    private static string Signature(string body, byte[] key) => Base64Url.EncodeToString(HMACSHA256.HashData(key, Encoding.UTF8.GetBytes(body)));
}
