namespace Kestrane.Tolvik;

/// <summary>The season pass. The server knows whose it is and which season runs.</summary>
public sealed partial class Client
{
    /// <summary>The server pays a leaf's prize, once.</summary>
    public Task ClaimSeasonPassReward(string rewardId, bool isPremiumReward) => Report(
        "ClaimSeasonPassReward_failed",
        () => CallProcedure("ClaimSeasonPassReward", new { RewardId = rewardId, IsPremiumReward = isPremiumReward }),
        details: $" | rewardId: {rewardId}, isPremiumReward: {isPremiumReward}");

    /// <summary>Uses up the ticket with which the player goes gold.</summary>
    public Task ConvertToSeasonPassPremium() => CallForText("ConvertToSeasonPassPremium");

    /// <summary>The season that is over and wants to be collected, if there is one.</summary>
    public Task<CompletedSeasonPassFullConfigServerData?> GetCompletedSeasonPass() =>
        Call<CompletedSeasonPassFullConfigServerData>("GetCompletedSeasonPass");

    /// <summary>The server pays whatever that season still holds for the player.</summary>
    public Task GrantCompletedSeasonPass() => CallForText("GrantCompletedSeasonPass");

    /// <summary>The player leaves that season's golden prizes where they are.</summary>
    public Task CompleteSeasonPass() => CallForText("CompleteSeasonPass");
}
