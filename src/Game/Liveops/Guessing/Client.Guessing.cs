namespace Kestrane.Tolvik;

public sealed partial class Client
{
    /// <param name="typeId">"guessing" or "flipacoin".</param>
    public Task<Dictionary<string, GuessingConfiguration>> GetMiniGames(string typeId) => Report("GetMiniGame_failed", async () =>
        Json.Read<Dictionary<string, GuessingConfiguration>>(
            await AskProcedure("GetMiniGame", new { version = AppVersion, platform = PLATFORM, type = typeId })) ?? [],
        details: $" | typeId={typeId}");
}
