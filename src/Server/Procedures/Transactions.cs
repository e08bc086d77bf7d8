namespace Kestrane.Server;

/// <summary>
/// Runs an action once for each id that the game gives it, even if the call comes again under another key. For a call that is repeated with
/// the same key, <see cref="StoredAnswers"/> returns the first answer.
/// </summary>
internal static class Transactions
{
    private const string DOCUMENT = "transactions";
    private const int REMEMBERED = 50, MAX_ID_LENGTH = 64;

    public static void Once(PlayerSession player, string id, Action act) => Once(player, id, () =>
    {
        act();
        return [];
    });

    public static List<string> Once(PlayerSession player, string id, Func<List<string>> act)
    {
        CheckId(id);
        return Once<Transaction>(player, DOCUMENT, REMEMBERED, id, _ => new Transaction(id, act())).Answer;
    }

    /// <summary>Runs an action once, for features that need the data of their last transactions.</summary>
    /// <param name="document">The document in which the feature stores them.</param>
    /// <param name="act">Receives the previous transactions, the oldest first.</param>
    public static T Once<T>(PlayerSession player, string document, int remembered, string id, Func<IReadOnlyList<T>, T> act)
        where T : class, ITransaction
    {
        List<T> known = player.Read<List<T>>(document) ?? [];
        if (known.Find(transaction => transaction.Id == id) is { } done)
            return done;

        done = act(known);
        player.Write(document, known.Append(done).TakeLast(remembered));
        return done;
    }

    /// <summary>Runs an action once for each id, and stores the id for good. Used for payments.</summary>
    public static T OnceForEver<T>(PlayerSession player, string feature, string id, Func<T> act) where T : class
    {
        CheckId(id);
        if (player.Read<T>(feature, id) is { } known)
            return known;

        T answer = act();
        player.Write(feature, id, answer);
        return answer;
    }

    private static void CheckId(string id)
    {
        if (id.Length is 0 or > MAX_ID_LENGTH)
            throw Refusal.Invalid("The transaction's id is missing or too long");
    }

    internal sealed record Transaction(string Id, List<string> Answer) : ITransaction;
}

/// <summary>The stored data of an action that runs only once.</summary>
internal interface ITransaction
{
    string Id { get; }
}
