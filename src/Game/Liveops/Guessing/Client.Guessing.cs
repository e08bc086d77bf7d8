namespace Kestrane.Tolvik;

public sealed partial class Client
{
    /// <summary>Fetches all games of that type, by id.</summary>
    /// <param name="typeId">"guessing" or "flipacoin".</param>
    public Task<Dictionary<string, GuessingConfiguration>> GetMiniGames(string typeId) => Report("GetMiniGame_failed", async () =>
        Json.Read<Dictionary<string, GuessingConfiguration>>(
            await AskProcedure("GetMiniGame", new { version = AppVersion, platform = PLATFORM, type = typeId })) ?? [], details: $" | typeId={typeId}");
}
