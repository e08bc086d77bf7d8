using System.Globalization;

namespace Kestrane.Stage;

/// <summary>Compares the balances of game and server after each action, to tell which action made them differ.</summary>
public sealed class Account
{
    private readonly Dictionary<string, Entry> differing = [];
    private Dictionary<string, long> gameBefore = [], serverBefore = [];

    /// <summary>Call it after each action.</summary>
    /// <param name="reports">The game's reports about the action.</param>
    public void Note(
        DateTimeOffset at, string action, Dictionary<string, long> game, Dictionary<string, long> server, IEnumerable<string> reports)
    {
        foreach (string code in game.Keys.Union(server.Keys))
        {
            (long inGame, long onServer) = (game.GetValueOrDefault(code), server.GetValueOrDefault(code));
            if (inGame == onServer)
                differing.Remove(code);
            else
                differing.TryAdd(code, new Entry(
                    at, action, inGame - gameBefore.GetValueOrDefault(code), onServer - serverBefore.GetValueOrDefault(code),
                    string.Join(", ", reports)));
        }

        (gameBefore, serverBefore) = (new(game), new(server));
    }

    /// <summary>A line for each currency whose balances have differed since that time or longer. Empty if there is none.</summary>
    public string Describe(DateTimeOffset since) => string.Join('\n', differing.Where(difference => difference.Value.At <= since).Select(difference =>
    {
        (string code, Entry entry) = difference;
        long inGame = gameBefore.GetValueOrDefault(code), onServer = serverBefore.GetValueOrDefault(code);
        return $"{code}: {Text(inGame)} in the game and {Text(onServer)} on the server, {Text(Math.Abs(inGame - onServer))} "
            + $"{(inGame > onServer ? "too many" : "missing")} in the game. Different since {entry.Action} "
            + $"({entry.At:yyyy-MM-dd HH:mm:ss}), for which the game booked {Text(entry.InGame)} and the server {Text(entry.OnServer)}. "
            + $"It reported: {entry.Reports}.";
    }));

    private static string Text(long amount) => amount.ToString("N0", CultureInfo.InvariantCulture);

    private sealed record Entry(DateTimeOffset At, string Action, long InGame, long OnServer, string Reports);
}
