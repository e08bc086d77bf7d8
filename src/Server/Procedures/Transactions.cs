namespace Kestrane.Server;

/// <summary>Carries out each transaction id once, even if the game repeats the call under another key.</summary>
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
        if (id.Length is 0 or > MAX_ID_LENGTH)
            throw Refusal.Invalid("The transaction has no proper id");

        List<Transaction> known = player.Read<List<Transaction>>(DOCUMENT) ?? [];
        if (known.Find(transaction => transaction.Id == id) is { } done)
            return done.Answer;

        List<string> answer = act();
        player.Write(DOCUMENT, known.Append(new Transaction(id, answer)).TakeLast(REMEMBERED).ToList());
        return answer;
    }

    internal sealed record Transaction(string Id, List<string> Answer);
}
