using System.Globalization;
using Kestrane.Ombrix;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Liveops;

public sealed class DuelViewsShould
{
    /// <summary>The bar shows the next win, the one before it, and the last one.</summary>
    [Theory]
    [InlineData(10, 0, "1 2 3 ... 10")]
    [InlineData(10, 3, "3 4 5 ... 10")]
    [InlineData(10, 5, "5 6 7 ... 10")]
    [InlineData(10, 6, "6 7 8 9 10")]
    [InlineData(10, 10, "6 7 8 9 10")]
    [InlineData(3, 1, "1 2 3")]
    [InlineData(6, 0, "1 2 3 ... 6")]
    [InlineData(6, 2, "2 3 4 5 6")]
    [InlineData(1, 0, "1")]
    public void NumberTheWins(int total, int wins, string expected) =>
        Assert.Equal(expected, string.Join(' ', MilestonesPanelView.FindSlots(5, total, wins)
            .Select(win => win?.ToString(CultureInfo.InvariantCulture) ?? "...")));

    /// <summary>The rival's goal is added as a last step, unless the rival reaches it before.</summary>
    [Theory]
    [InlineData(10, "", "")]
    [InlineData(10, "33", "3 10")]
    [InlineData(10, "99", "9 10")]
    [InlineData(10, "50 100", "5 10")]
    public void TurnTheRivalsPercentIntoBridges(long goal, string percent, string expected)
    {
        DuelBotProgressStateDto[] states = [.. percent.Split(' ', StringSplitOptions.RemoveEmptyEntries)
            .Select(done =>
                new DuelBotProgressStateDto { progress = int.Parse(done, CultureInfo.InvariantCulture), at_time = "2026-01-09T12:00:00Z" })];
        DateTime? finish = percent.Length == 0 ? null : new DateTime(2026, 1, 9, 12, 5, 0, DateTimeKind.Utc);
        Assert.Equal(expected, string.Join(' ', ActiveDuelData.ParseBotProgressStates(goal, finish, states).Select(state => state.CurrentProgress)));
    }

    [Theory]
    [InlineData("active", "", false, "", DuelStateType.Active)]
    [InlineData("complete", "won", false, "", DuelStateType.Win)]
    [InlineData("complete", "won", true, "", DuelStateType.EventCompleted)]
    [InlineData("closed", "", false, "", DuelStateType.EventFinished)]
    [InlineData("pending_result", "won", false, "", DuelStateType.None)]
    [InlineData("between_duels", "", false, "rest_or_continue", DuelStateType.EventLaunch)]
    [InlineData("between_duels", "timeout", false, "rest_or_continue", DuelStateType.Lose)]
    [InlineData("between_duels", "lost", true, "restore_or_decline", DuelStateType.Restore)]
    [InlineData("between_duels", "lost", true, "restore_streak", DuelStateType.ApplyRestore)]
    [InlineData("between_duels", "won", true, "rest_or_continue", DuelStateType.Rest)]
    [InlineData("between_duels", "won", true, "start_duel", DuelStateType.Matchmaking)]
    public void ShowTheStateThatTheServerReports(string status, string outcome, bool isSeen, string nextAction, DuelStateType expected) =>
        Assert.Equal(expected, DuelUtils.ResolveStateType(new()
        {
            status = status,
            next_action = nextAction,
            duel = new() { outcome = outcome, acknowledged = isSeen },
        }));

    /// <summary>A server may leave out fields for which the game has defaults.</summary>
    [Fact]
    public async Task BeginWithTheFewestFieldsThatAServerSends()
    {
        DuelEvent run = (await DuelEvent.Init(
            "Duel",
            """
            { "schedule": { "start_time": "2026-01-08T12:00:00Z", "end_time": "2026-01-10T11:00:00Z", "client_end_time": "" },
              "config": { "id": "duels" } }
            """,
            null!, null!, new LiveopsConfig { serverTime = new DateTime(2026, 1, 10, 10, 59, 0), custom_data = "" }))!;
        Assert.Equal(("duels", 60, true, 0), (run.Id, run.SecondsRemaining, run.TutorialCompleted, run.DynamicImages.Count));
    }

    [Fact]
    public void ReportTheRivalsProgress()
    {
        var start = new DateTime(2026, 1, 9, 12, 0, 0, DateTimeKind.Utc);
        DuelBotProgressStateDto[] states = [.. new Dictionary<int, int> { [2] = 10, [4] = 40, [8] = 80 }
            .Select(mark => new DuelBotProgressStateDto { at_time = $"2026-01-09T12:0{mark.Key}:00Z", progress = mark.Value })];
        Assert.Equal("{25:10,50:40,100:80}", DuelEventAnalyticsManager.DescribeCurve(start, start.AddMinutes(8), states));
    }
}
