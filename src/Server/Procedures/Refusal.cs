namespace Kestrane.Server;

/// <summary>Ends a call with an answer that the player's program can act on. Nothing that the call changed is kept.</summary>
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

    /// <summary>The request itself is wrong: a missing field, a number out of range, an unknown id.</summary>
    public static Refusal Invalid(string message) => new(400, 3, message);

    /// <summary>The request is sound, but not in the player's present state.</summary>
    public static Refusal NotNow(string message) => new(400, 9, message);

    public static Refusal InsufficientFunds() => new(400, 3, "InsufficientFunds");

    public static Refusal NotFound(string message) => new(404, 5, message);

    /// <summary>The disk is full. Asking again at once is no use, so this is none of the failures that programs repeat by themselves.</summary>
    internal static Refusal NoRoom() => new(507, 507, "There is no room left on the disk");

    /// <summary>For logins. The player can restore a copy: see <see cref="Rescue"/>.</summary>
    internal static Refusal Damaged() => new(409, 15, "What is stored of the player is damaged");

    /// <summary>Programs ask again by themselves, and wait longer each time. The game knows it by its first words.</summary>
    internal static Refusal Busy() => new(503, 14, "Service unavailable: too much goes on at once");

    public static Refusal Taken(string message) => new(409, 6, message);

    /// <summary>Only for tokens and keys: the game treats it as a revoked login and starts again.</summary>
    internal static Refusal BadToken(string message) => new(401, 16, message);
}
