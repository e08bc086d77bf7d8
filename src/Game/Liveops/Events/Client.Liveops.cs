namespace Kestrane.Tolvik;

public sealed partial class Client
{
    private const string PLATFORM = "Android";

    /// <summary>Fetches the events that run for the player, by name.</summary>
    /// <param name="trigger">The moment of the request; empty for none.</param>
    public Task<Dictionary<string, UserLiveopEvent?>> FetchAndActivateLiveopsEvents(string[] includeList, string trigger) =>
        Report("FetchAndActivateLiveopsEvents_Failed", async () => Json.Read<Dictionary<string, UserLiveopEvent?>>(
            await AskProcedure("FetchAndActivateLiveopsEvents", new { includeList, trigger })) ?? []);

    /// <summary>Opens a match of an event's game for a ticket, and returns its id.</summary>
    public Task<string> CreateMinigame(string id) => Report(
        "CreateMinigame_failed",
        () => CallProcedure("CreateMinigame", new { version = AppVersion, platform = PLATFORM, ticketId = id }), details: $" | id={id}");

    /// <summary>Tells the server that the player has seen an event explained.</summary>
    public Task CompleteLiveopsTutorial(string liveopsId) => Report(
        "CompleteLiveopsTutorial_failed",
        () => CallProcedure("CompleteLiveopsTutorial", new { liveopsID = liveopsId }, CallKind.Count), details: $" | liveopsId: {liveopsId}");
}
