namespace Kestrane.Server;

/// <summary>
/// Plays the scene of an event. Each player has one match, which a new one replaces. The server pays its prizes, and the game credits the
/// same amounts itself.
/// </summary>
/// <param name="ticket">The ticket by which the game opens a match.</param>
internal abstract class SceneMatches<T>(SceneEvent<T> scene, Economy economy, string ticket) : IMinigameHost where T : SceneProgress, new()
{
    public string? Open(PlayerSession player, string ticketId) => ticketId == ticket ? Begin(player) : null;

    public string? Reopen(PlayerSession player, string match, string type) =>
        type == scene.Id && scene.Find(player)?.Progress.Match == match ? Begin(player) : null;

    public object? Join(PlayerSession player, string match) =>
        Find(player, match) is (var run, var progress) ? Describe(player, run, progress) : null;

    public MatchReply? Handle(PlayerSession player, string match, MatchRequest request) =>
        Find(player, match) is (var run, var progress) ? Play(player, run, progress, request) : null;

    /// <summary>Describes the state with which the game starts.</summary>
    protected abstract object Describe(PlayerSession player, EventRun run, T progress);

    protected abstract MatchReply Play(PlayerSession player, EventRun run, T progress, MatchRequest request);

    /// <param name="table">The name of the setting with the possible bets.</param>
    protected int ReadBet(PlayerSession player, MatchRequest request, string table) =>
        economy.CheckBet(player.Level, request.Read<int>("bet"), table);

    private (EventRun Run, T Progress)? Find(PlayerSession player, string match) =>
        scene.Find(player) is { } found && found.Progress.Match == match ? found : null;

    private string? Begin(PlayerSession player)
    {
        if (scene.Find(player) is not (var run, var progress))
            return null;

        string match = $"{ticket}-{Guid.NewGuid():N}";
        scene.Save(player, run, progress with { Match = match });
        return match;
    }
}
