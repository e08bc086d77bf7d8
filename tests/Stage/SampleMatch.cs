using Kestrane.Server;

namespace Kestrane.Stage;

/// <summary>
/// Matches whose only operation is to win coins. When the first one has ended, the second one replaces it. A third one can always be played.
/// </summary>
internal sealed class SampleMatch : IMinigameHost
{
    public const string FIRST = "first match";
    public const string SECOND = "second match";
    public const string OTHER = "other match";
    private const string DOCUMENT = "sample match";

    [Procedure("Sample.EndMatch")]
    public void End(PlayerSession player) => player.Write(DOCUMENT, SECOND);

    public string? Open(PlayerSession player, string ticket) => null;

    public string? Reopen(PlayerSession player, string match, string type) => match == FIRST ? SECOND : null;

    public object? Join(PlayerSession player, string match) => IsRunning(player, match) ? new { name = match } : null;

    public MatchReply? Handle(PlayerSession player, string match, MatchRequest request) => IsRunning(player, match)
        ? new MatchReply(request.Operation, new { name = match, coins = player.Balances.Add("CN", request.Data["coins"]!.GetValue<long>()) })
        : null;

    private static bool IsRunning(PlayerSession player, string match) =>
        match == OTHER || match == (player.Read<string>(DOCUMENT) ?? FIRST);
}
