namespace Kestrane.Tolvik;

/// <summary>Calls for developers. Only a server that was started for developers answers them, and the game itself never uses them.</summary>
public sealed partial class Client
{
    public const string RPC_CHEATS_RESET_ACCOUNT = "CheatsResetAccount";
    public const string RPC_CHEATS_SET_LEVEL = "CheatsSetLevel";
    public const string RPC_CHEATS_SET_BALANCE = "CheatsSetBalance";
    public const string RPC_CHEATS_SKIP_PELLIN = "CheatsSkipPellin";
    public const string RPC_CHEATS_FILL_ALBUMS = "CheatsFillAlbums";
    public const string RPC_CHEATS_FILL_MID_CHASE_ALBUMS = "CheatsFillMidchase";
    public const string RPC_CHEATS_FORCE_EXTRA_REWARD = "CheatsForceExtraReward";

    public Task CheatResetPlayer(string playFabToken, string platform) =>
        AskProcedure(RPC_CHEATS_RESET_ACCOUNT, Fields(("playfab_session_token", playFabToken), ("device_type", platform)));

    public Task CheatSetLevel(int level) => AskProcedure(RPC_CHEATS_SET_LEVEL, Fields(("level", level)));

    public Task CheatSetBalance(IReadOnlyDictionary<string, long> balance) =>
        AskProcedure(RPC_CHEATS_SET_BALANCE, Fields(("virtual_currencies", balance)));

    public Task CheatFillAlbums() => AskProcedure(RPC_CHEATS_FILL_ALBUMS, "");

    public Task CheatFillMidChaseAlbums() => AskProcedure(RPC_CHEATS_FILL_MID_CHASE_ALBUMS, "");

    public Task CheatSkipPellin() => AskProcedure(RPC_CHEATS_SKIP_PELLIN, "");

    /// <param name="mode">"On", "Off" or "Reset".</param>
    public Task CheatForceExtraReward(string mode) => AskProcedure(RPC_CHEATS_FORCE_EXTRA_REWARD, Fields(("mode", mode)));

    /// <summary>The server gives the items to the player who is logged in and ignores <paramref name="playFabId"/>.</summary>
    public Task GrantItemsToPlayer(string itemId, int amount, string playFabId, string version) =>
        CallProcedure(nameof(GrantItemsToPlayer), Fields(
            ("ItemId", itemId), ("Amount", amount), ("PlayFabId", playFabId), ("CatalogVersion", version), ("AppVersion", game.App.Version)));

    /// <summary>Returns the reply as plain text.</summary>
    public Task<string> GetRandomSocial(string version) => AskProcedure(nameof(GetRandomSocial), Fields(("CatalogVersion", version)));

    public async Task OpenContainer(string id, string version)
    {
        try
        {
            await HandleHostedFailures(async () =>
            {
                await Hosted.OpenContainer(id, version);
                return true;
            });
        }
        catch (Exception failure)
        {
            SendEvent("OpenFacebookRewardContainer_failed", failure.ToString(), $"{failure.Message} | id: {id}, version: {version}");
            throw;
        }
    }

    private static Dictionary<string, object> Fields(params (string Name, object Value)[] fields) =>
        fields.ToDictionary(field => field.Name, field => field.Value);
}
