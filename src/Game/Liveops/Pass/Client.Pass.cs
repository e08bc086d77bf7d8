namespace Kestrane.Tolvik;

/// <summary>The calls of the season pass. The server knows the player and the current season.</summary>
public sealed partial class Client
{
    /// <summary>Asks the server to pay a leaf's prize. It pays once.</summary>
    public Task ClaimSeasonPassReward(string rewardId, bool isPremiumReward) => Report(
        "ClaimSeasonPassReward_failed",
        () => CallProcedure("ClaimSeasonPassReward", new { RewardId = rewardId, IsPremiumReward = isPremiumReward }, CallKind.Attempt),
        details: $" | rewardId: {rewardId}, isPremiumReward: {isPremiumReward}");

    /// <summary>Uses up the ticket for going gold.</summary>
    public Task ConvertToSeasonPassPremium() => CallForText("ConvertToSeasonPassPremium", kind: CallKind.PurchaseOf("gold"));

    /// <summary>Fetches the completed season that is still to be collected, if there is one.</summary>
    public Task<CompletedSeasonPassFullConfigServerData?> GetCompletedSeasonPass() =>
        Ask<CompletedSeasonPassFullConfigServerData>("GetCompletedSeasonPass");

    /// <summary>Asks the server to pay the remaining prizes of that season.</summary>
    public Task GrantCompletedSeasonPass() => CallForText("GrantCompletedSeasonPass");

    /// <summary>Completes that season without its golden prizes.</summary>
    public Task CompleteSeasonPass() => CallForText("CompleteSeasonPass");
}
