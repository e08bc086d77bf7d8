using Kestrane.Tolvik;

namespace Kestrane.Server.Tests;

/// <summary>A small feature whose calls and messages let the tests see what the server does with them.</summary>
internal sealed class SampleFeature(Notifications notifications) : IMatchHost, ILoginStep
{
    public const string MATCH = "m1";

    // No new player starts with these currencies.
    public const string COINS = "sample coins";
    public const string STEPS = "sample steps";

    /// <summary>The number of coins with which this feature's part of the login fails.</summary>
    public const long UNLUCKY = 13;

    public void OnLogin(PlayerSession player, IDictionary<string, string> variables)
    {
        variables["player_level"] = player.Level.ToString();
        if (player.Balances[COINS] == UNLUCKY)
        {
            player.Balances.Add(COINS, 1);
            throw Refusal.NotNow("broken on purpose");
        }
    }

    /// <summary>Takes steps, gives coins and counts the turn, as a turn does.</summary>
    [Procedure("Sample.Turn")]
    public SampleReply Turn(PlayerSession player, SampleTurn turn)
    {
        player.Statistics.Add("steps", 1);
        player.Balances.Add(COINS, turn.Coins);
        player.Balances.Take(STEPS, turn.Steps);
        player.Write("sample", "last", turn);
        return new SampleReply(player.Balances[COINS], player.Balances[STEPS]);
    }

    [Procedure("Sample.Echo")]
    public string Echo(PlayerSession _, SampleText request) => request.Text;

    [Procedure("Sample.Nothing")]
    public void Nothing(PlayerSession _)
    {
    }

    [Procedure("Sample.Break")]
    public void Break(PlayerSession player)
    {
        player.Balances.Add(COINS, 1);
        throw new InvalidOperationException("broken on purpose");
    }

    [Procedure("Sample.Greet")]
    public void Greet(PlayerSession player, SampleText receiver) =>
        notifications.Send(
            player.Players.Find(receiver.Text) ?? throw Refusal.Invalid("There is no such player"), NotificationId.FriendshipRequested,
            new { from = player.Id, word = receiver.Word }, sender: player);

    public object? Join(PlayerSession player, string match) => match == MATCH ? new { coins = player.Balances[COINS] } : null;

    public MatchReply? Handle(PlayerSession player, string match, MatchRequest request)
    {
        if (match != MATCH)
            return null;

        long coins = player.Balances.Add(COINS, request.Data["coins"]!.GetValue<long>());
        string? filling = request.Data["size"] is { } size ? new string('x', size.GetValue<int>()) : null;
        return new MatchReply(5, new { coins, filling });
    }
}
