using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>Ends a call with an error that the game can handle. All changes of the call are undone.</summary>
public sealed class Refusal : Exception
{
    internal const int INTERNAL = 13;

    public Refusal(int httpStatus, int code, string message) : base(message)
    {
        HttpStatus = httpStatus;
        Code = code;
    }

    public int HttpStatus { get; }

    public int Code { get; }

    /// <summary>The request is invalid: a field is missing, a number is out of range, an id is unknown.</summary>
    public static Refusal Invalid(string message) => new(400, 3, message);

    /// <summary>The request is valid, but not possible in the player's present state.</summary>
    public static Refusal NotNow(string message) => new(400, 9, message);

    public static Refusal InsufficientFunds() => new(400, 3, RefusalTexts.INSUFFICIENT_FUNDS);

    public static Refusal NotFound(string message) => new(404, 5, message);

    /// <summary>The disk is full. Programs don't retry on this status, which would be of no use.</summary>
    internal static Refusal NoRoom() => new(507, 507, "There is no room left on the disk");

    /// <summary>The login failed because the player's data is damaged. The player can restore a copy: see <see cref="Rescue"/>.</summary>
    internal static Refusal Damaged() => new(409, 15, "The player's data is damaged");

    /// <summary>The server is overloaded. Programs retry on this status, and wait longer each time.</summary>
    internal static Refusal Busy() => new(503, 14, $"{RefusalTexts.BUSY}: too much goes on at once");

    /// <summary>
    /// No new player can begin now. Players with an account can sign in, so the game asks for one on this code, instead of waiting.
    /// </summary>
    internal static Refusal Crowded() => new(503, 8, "Too many new players have come at once");

    public static Refusal Taken(string message) => new(409, 6, message);

    /// <summary>The token or key is invalid. Don't use it for anything else: the game treats it as a revoked login and restarts.</summary>
    internal static Refusal BadToken(string message) => new(401, 16, message);
}
