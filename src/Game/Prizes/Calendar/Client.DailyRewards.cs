namespace Kestrane.Tolvik;

/// <summary>The calendar of daily rewards.</summary>
public sealed partial class Client
{
    public async Task<DailyRewardsReply> GetDailyRewards() =>
        await Ask<DailyRewardsReply>("GetDailyRewards") ?? throw new FormatException("The calendar's reply is empty.");

    /// <summary>Has the server give today's present and, where one is due, the month's gift.</summary>
    public Task GrantDailyRewards() => CallForText("GrantDailyReward", caller: "GrantDailyReward");
}
