namespace Kestrane.Tolvik;

/// <summary>The player's bank, energy, counters, settings and characters.</summary>
public sealed partial class Client
{
    public async Task<Dictionary<string, long>> GetVirtualCurrency() =>
        await Ask<Dictionary<string, long>>("GetPlayerVirtualCurrency") ?? [];

    /// <summary>Seconds since steps were last given.</summary>
    public Task<int> GetEnergyTimer(string playFabId, string version) =>
        Ask<int>("GetEnergyTimer", new { PlayFabId = playFabId, CatalogVersion = version, AppVersion }, details: $" | version: {version}");

    /// <summary>
    /// Returns the number of steps that the server has given, which can be smaller than the amount. Those of which it hasn't heard are still due at the
    /// next start.
    /// </summary>
    public async Task<long> GrantRegeneratedEneregy(long amount, string playFabId, string version) => await Call<long?>(
        "GrantRegeneratedEnergy", new { Amount = amount, PlayFabId = playFabId, CatalogVersion = version, AppVersion }, kind: CallKind.Count)
        ?? amount;

    /// <param name="spendDate">"yyyy-MM-dd".</param>
    public Task DailyStepsSpent(int steps, string spendDate) =>
        CallForText(
            "DailyStepsSpent", new { steps_spent = steps, spend_date = spendDate }, kind: CallKind.Count,
            details: $" | steps: {steps}, spendDate: {spendDate}");

    public async Task<MissionStructure> GetAllMissions() => await Ask<MissionStructure>("GetAllMissions") ?? new MissionStructure();

    /// <summary>Returns everything that the player owns, such as characters and tickets.</summary>
    public Task<List<HostedItem>> GetUserInventory() => CallHosted(account => account.GetInventory());

    public async Task<Dictionary<string, int>> ReadPlayerStatistics(IReadOnlyList<string> statisticNames)
    {
        var statistics = new Dictionary<string, int>();
        foreach (HostedStatistic statistic in await RunHosted(account => account.GetStatistics(statisticNames)))
            statistics[statistic.Name] = statistic.Value;
        return statistics;
    }

    public Task<HostedProfile> GetPlayerProfile() => CallHosted(account => account.GetProfile());

    public Task UpdateAccountMetadata(int age) => CallForText("UpdateAccountMetadata", new { age }, kind: CallKind.Choice);

    public Task UpdatePlayerSettings(bool isSocialNotificationsOff) =>
        CallForText("UpdatePlayerSettings", new { isSocialNotificationsOff }, kind: CallKind.Choice);

    /// <summary>Writes data that players can only read. The server refuses this call from every player.</summary>
    public Task UpdateUserReadOnlyData(Dictionary<string, string> data, string playFabId) =>
        CallForText("UpdateUserReadOnlyData", new { Data = data, PlayFabId = playFabId });

    /// <summary>A pass with which the page for deleting the account can ask this game, once. The page on playing safely has its own.</summary>
    public Task<string> GetDeletionPass() => AskForText("GetDeletionPass");
    public Task<string> GetBreakPass() => AskForText("GetBreakPass");

    /// <summary>Answers a page's question. If the player agrees, the server does what the page has asked for.</summary>
    public Task AnswerPage(string id, bool isConfirmed) => CallHosted(async account =>
    {
        await account.AnswerPage(id, isConfirmed);
        return true;
    });

    public Task GrantLikeUsReward() => CallForText("GrantLikeUsReward");

    /// <summary>The id of the player's character; empty for the first one.</summary>
    public Task<string> GetCharacter() => AskForText("GetCharacter", new { AppVersion });

    public Task UpdateCharacter(string characterId) =>
        CallForText("UpdateCharacter", new { characterId, version = AppVersion }, kind: CallKind.Choice);

    public Task UpdateLevel(int level, string islandCollectionId) => CallForText("UpdateLevel", new
    {
        Level = level,
        version = AppVersion,
        island_collection_id = islandCollectionId,
        platform = DeviceInfoProvider.GetSystemName(),
        islandRush = true
    }, $" | level: {level}, islandCollectionId: {islandCollectionId}");
}
