namespace Kestrane.Server.Tests;

/// <summary>A feature as any other, with what the tests need to see happen.</summary>
internal sealed class SampleFeature(Notifications notifications) : IMatchHost, ILoginStep
{
    public const string MATCH = "m1";

    public void OnLogin(PlayerSession player, IDictionary<string, string> variables) =>
        variables["player_level"] = player.Level.ToString();

    /// <summary>Takes steps, gives coins and counts the turn, as a turn does.</summary>
    [Procedure("Sample.Turn")]
    public SampleReply Turn(PlayerSession player, SampleTurn turn)
    {
        player.Statistics.Add("steps", 1);
        player.Balances.Add("CN", turn.Coins);
        player.Balances.Take("ST", turn.Steps);
        player.Write("sample", "last", turn);
        return new SampleReply(player.Balances["CN"], player.Balances["ST"]);
    }

    [Procedure("Sample.Echo")]
    public string Echo(PlayerSession _, SampleText request) => request.Text;

    [Procedure("Sample.Break")]
    public void Break(PlayerSession player)
    {
        player.Balances.Add("CN", 1);
        throw new InvalidOperationException("broken on purpose");
    }

    [Procedure("Sample.Greet")]
    public void Greet(PlayerSession player, SampleText receiver) =>
        notifications.Send(player.Players.Find(receiver.Text) ?? throw Refusal.Invalid("Nobody is called so"), 7, new { from = player.Id }, sender: player);

    public object? Join(PlayerSession player, string match) => match == MATCH ? new { coins = player.Balances["CN"] } : null;

    public MatchReply? Handle(PlayerSession player, string match, MatchRequest request) => match != MATCH
        ? null
        : new MatchReply(5, new { coins = player.Balances.Add("CN", request.Data["coins"]!.GetValue<long>()) });
}
