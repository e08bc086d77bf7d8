namespace Kestrane.Tolvik;

/// <summary>Timed events.</summary>
public sealed partial class Client
{
    private const string PLATFORM = "Android";

    /// <summary>Which of these events run for the player, by their names.</summary>
    /// <param name="trigger">The moment at which it asks; empty for none.</param>
    public Task<Dictionary<string, UserLiveopEvent?>> FetchAndActivateLiveopsEvents(string[] includeList, string trigger) =>
        Report("FetchAndActivateLiveopsEvents_Failed", async () => Json.Read<Dictionary<string, UserLiveopEvent?>>(
            await CallProcedure("FetchAndActivateLiveopsEvents", new { includeList, trigger })) ?? []);

    /// <summary>Opens the match of an event's game for a ticket, and gives its id.</summary>
    public Task<string> CreateMinigame(string id) => Report(
        "CreateMinigame_failed",
        () => CallProcedure("CreateMinigame", new { version = AppVersion, platform = PLATFORM, ticketId = id }), details: $" | id={id}");

    /// <summary>The player has seen an event explained.</summary>
    public Task CompleteLiveopsTutorial(string liveopsId) => Report(
        "CompleteLiveopsTutorial_failed",
        () => CallProcedure("CompleteLiveopsTutorial", new { liveopsID = liveopsId }), details: $" | liveopsId: {liveopsId}");
}
