namespace Kestrane.Tolvik;

/// <summary>
/// What becomes of a call over which the server fails, though it is there. The game first asks what came of it: if only the answer was lost, the call
/// ends with that answer. Otherwise its kind decides.
/// </summary>
internal sealed class CallKind
{
    /// <summary>The game has shown it already, or shows it later: the call is repeated at the next start.</summary>
    public static readonly CallKind Deed = new();

    /// <summary>Like <see cref="Deed"/>, but for a picture or a setting: a newer call of the same procedure takes its place.</summary>
    public static readonly CallKind Choice = new() { GivesWay = true, IsMissed = false };

    /// <summary>Something that only counts or remembers, without which nobody misses anything: it is forgotten.</summary>
    public static readonly CallKind Count = new() { IsMissed = false };

    /// <summary>The player can try again, so the server won't carry it out later: see <see cref="TolvikErrorCode.Withdrawn"/>.</summary>
    public static readonly CallKind Attempt = new() { IsWithdrawn = true };

    private CallKind()
    {
    }

    /// <summary>
    /// What a purchase or a wish is about; empty for all other calls. Whoever wants the same again, while it is still on its way, asks for that one,
    /// and pays once.
    /// </summary>
    public string Goods { get; private init; } = "";

    /// <summary>Whether the player hears of it if nobody can say any more what came of the call.</summary>
    public bool IsMissed { get; private init; } = true;

    public bool GivesWay { get; private init; }
    public bool IsWithdrawn { get; private init; }

    /// <summary>Something that is paid for already, or that the player gets in any case: it is on its way until the next start.</summary>
    public static CallKind PurchaseOf(string goods) => new() { Goods = goods };

    /// <summary>
    /// Something that the player waits for. It ends like an <see cref="Attempt"/>, and is on its way only while the game can't find out what came of
    /// it.
    /// </summary>
    public static CallKind WishFor(string goods, bool givesWay = false) => new() { Goods = goods, IsWithdrawn = true, GivesWay = givesWay };

    /// <summary>Says what becomes of a call of this kind that has failed.</summary>
    public CallFate Judge(Exception failure) => failure switch
    {
        // Whoever goes on playing on another device sees that nothing was bought, and may buy it there. What only counts would pile up here.
        TolvikException { error: TolvikErrorCode.AuthTokenInvalid } => Goods != "" || this == Count ? CallFate.Over : CallFate.Kept,

        // The game has ended, or its way to the server.
        OperationCanceledException or TolvikException
        {
            error: TolvikErrorCode.ServiceUnavailable or TolvikErrorCode.NoRoom or TolvikErrorCode.KeyRefused
        } => CallFate.Kept,

        // The server has failed, or its answer can't be read.
        TolvikException { error: TolvikErrorCode.Unanswered or TolvikErrorCode.Other } => this == Count ? CallFate.Over : CallFate.Open,
        _ => CallFate.Over
    };
}

internal enum CallFate
{
    /// <summary>The server has refused it, or nobody needs it any more.</summary>
    Over,

    /// <summary>It stays on the disk for the next start.</summary>
    Kept,

    /// <summary>The server can be asked what came of it.</summary>
    Open
}
