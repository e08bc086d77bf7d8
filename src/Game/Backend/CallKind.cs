namespace Kestrane.Tolvik;

/// <summary>
/// What becomes of a call over which the server fails, though it is there. The game goes on without the answer, so whether the server has carried
/// out the call is unknown until the next start, at which it is repeated.
/// </summary>
internal sealed class CallKind
{
    public static readonly CallKind Deed = new();

    /// <summary>A name, a picture, a setting: a newer call of the same procedure takes its place.</summary>
    public static readonly CallKind Choice = new();

    /// <summary>Something that only counts or remembers, without which nobody misses anything: it is forgotten.</summary>
    public static readonly CallKind Count = new();

    private CallKind()
    {
    }

    /// <summary>What a purchase has paid for; empty for all other calls.</summary>
    public string Goods { get; private init; } = "";

    /// <summary>Something that is paid for: whoever wants the same goods again asks for those that are still on their way, and pays once.</summary>
    public static CallKind PurchaseOf(string goods) => new() { Goods = goods };
}
