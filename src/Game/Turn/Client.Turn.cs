namespace Kestrane.Tolvik;

/// <summary>Turns and their outcomes.</summary>
public sealed partial class Client
{
    /// <summary>Reports a won or lost turn. The server then credits the prizes that the game has already credited.</summary>
    /// <param name="collectables">The found treasures, each with its id and amount. A lost turn has a single one without an id.</param>
    /// <param name="vcId">The currency that was won, if any.</param>
    /// <param name="currentSteps">The player's steps after paying for the turn.</param>
    /// <param name="secondsSinceStart">The seconds since the player paid for the turn.</param>
    /// <param name="after">The report is sent when this task has completed.</param>
    public async Task<ProcessTurnResult> ProcessTurn(
        IReadOnlyList<Dictionary<string, object?>> collectables, string? vcId, int vcAmount, int bet, string playFabId, string version,
        string bucketId, bool isInValidatedTutorial, long currentSteps, int secondsSinceStart, Task? after = null)
    {
        var payload = new Dictionary<string, object?>
        {
            ["PlayFabId"] = playFabId,
            ["CatalogVersion"] = version,
            ["bet"] = bet,
            ["version"] = AppVersion,
            ["platform"] = DeviceInfoProvider.GetSystemName(),
            ["bucketId"] = bucketId,
            ["is_validated_tutorial"] = isInValidatedTutorial,
            ["transaction_id"] = Guid.NewGuid().ToString(),
            ["client_steps"] = currentSteps,
            ["seconds_since_start"] = secondsSinceStart,
            ["client_spin_timestamp"] = Dates.WriteServerDate(game.Clock.Provider.GetUtcNow())
        };

        if (collectables.Count > 0)
            payload["collectables"] = collectables;
        if (vcId != null)
            payload["vc"] = new { itemId = vcId, amount = vcAmount };

        return await Call<ProcessTurnResult>("ProcessTurn", payload, after);
    }

    /// <summary>Tells the server that a turn has won coins, without reporting the turn itself. The server credits nothing for it.</summary>
    public Task CompleteTurn(int coinAmount, int bet) => CallForText("CompleteTurn", new { amount = coinAmount, bet }, kind: CallKind.Count);

    /// <summary>Returns the ids of the default outcomes, for pillars when no other outcome is ready.</summary>
    public async Task<List<string>> GetBucketDefaults(string bucketId, string catalogVersion) =>
        await AskBucket<List<string>>("GetBucketDefaults", DescribeBucket(bucketId, catalogVersion)) ?? [];

    /// <summary>Returns the outcomes that the server has planned next.</summary>
    public async Task<List<BucketResult>> GetFromBucket(string bucketId, string catalogVersion)
    {
        Dictionary<string, object?> payload = DescribeBucket(bucketId, catalogVersion);
        payload["pinataInputKey"] = true;
        payload["rocketInputKey"] = true;
        return (await AskBucket<BucketResultList>("GetFromBucket", payload))?.Items ?? [];
    }

    private Task<TReply?> AskBucket<TReply>(string procedure, Dictionary<string, object?> payload) => Ask<TReply>(
        procedure, payload, details: $" | bucketId: {payload["bucketId"]}, catalogVersion: {payload["CatalogVersion"]}", caller: procedure);

    private Dictionary<string, object?> DescribeBucket(string bucketId, string catalogVersion) => new()
    {
        ["bucketId"] = bucketId,
        ["CatalogVersion"] = catalogVersion,
        ["version"] = AppVersion,
        ["platform"] = DeviceInfoProvider.GetSystemName()
    };
}
