using System.Text.Json;
using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>The missions of each day: first the regular ones, then the extra ones.</summary>
internal sealed class DailyMissions : TimedEvent, IActionListener
{
    /// <summary>A mission that was visible before midnight can still be claimed for this long.</summary>
    private static readonly TimeSpan late = TimeSpan.FromMinutes(5);

    private readonly Dictionary<int, List<DailyMissionServerData>> byLevel = [];
    private readonly DailyBar bar;
    private readonly EventPrizes prizes;
    private readonly Economy economy;
    private readonly TimedEvents events;
    private readonly Catalog catalog;

    /// <exception cref="InvalidDataException">A mission can't be claimed, so the missions after it would never start.</exception>
    public DailyMissions(EventFrame frame, DailyBar bar, EventPrizes prizes, Economy economy, TimedEvents events, MissionCheck check, Catalog catalog)
        : base(frame, "DailyMissions", "missions/event")
    {
        (this.bar, this.prizes, this.economy, this.events, this.catalog) = (bar, prizes, economy, events, catalog);
        List<DailyMission> missions = Load(new Progress(Level: 1, []));
        if (MissionsOf(1).Select(check.FindProblem).FirstOrDefault(problem => problem != null) is { } problem)
            throw new InvalidDataException(problem);
        if (missions.Find(mission => mission.Goal < 1) is { } done)
            throw new InvalidDataException($"{done.GetUniqueId()} has no \"effort\"");
        if (missions.CountBy(mission => mission.GetUniqueId()).FirstOrDefault(same => same.Value > 1).Key is { } id)
            throw new InvalidDataException($"Several missions have the id {id}");
    }

    public void OnAction(PlayerSession player, PlayerAction action)
    {
        if (action.Counted.Length == 0 || Counting(player) is not { } day)
            return;

        Progress progress = ReadProgress(player, day);
        List<DailyMission> missions = Load(progress);
        EventStage stage = Stage(missions);
        // Each action may count for several missions.
        if (missions.Count(mission => mission.EventStage == stage && action.Counted.Count(mission.TryUpdateScore) > 0) > 0)
            Save(player, day, progress, missions);
    }

    /// <summary>
    /// Pays a mission's prize, once; a repeated call pays nothing. If the mission isn't completed, the game has miscounted: the claim is
    /// refused, and the game takes over the server's count.
    /// </summary>
    [Procedure("ClaimDailyRewardMission")]
    public void Claim(PlayerSession player, ClaimRequest request)
    {
        EventRun? day = Told(player) ?? Frame.Calendar.Find(player, Id, Frame.Now - late);
        if (day == null || Read<Progress>(player, day) is not { } progress)
            throw Refusal.NotNow("The day of the mission is over");

        List<DailyMission> missions = Load(progress);
        DailyMission claimed = missions.Find(mission => mission.GetUniqueId() == request.MissionId)
            ?? throw Refusal.NotFound("There is no such mission");
        if (claimed.IsClaimed)
            return;
        if (!claimed.IsCompleted)
            throw Refusal.NotNow($"{request.MissionId} stands at {claimed.Score} of {claimed.Goal}");

        claimed.OnClaimed();
        Save(player, day, progress, missions);
        Pay(player, day, claimed);
    }

    protected override bool Describe(Pull pull, EventRun run, EventEntry entry)
    {
        Progress progress = ReadProgress(pull.Player, run);
        if (Read<Progress>(pull.Player, run) == null)
            Write(pull.Player, run, progress);

        entry.Configuration["config"]!["daily_missions"] = JsonSerializer.SerializeToNode(Offered(run, progress.Level), Json.Options);
        entry.Missions = new { missions = progress.Missions };
        return true;
    }

    private void Pay(PlayerSession player, EventRun day, DailyMission mission)
    {
        var prize = new BundleSet { prize_bundle = WithTokens(day, mission.PrizeBundle), backup_prize_bundle = mission.BackupPrizeBundle };
        prizes.Pay(player, prize, (string?)Template["config"]!["vcmultipliers_id"]);
        bar.Add(player, day.Start, mission.DailyMissionsGaePoints);
    }

    /// <summary>The missions as the game reads them, with the tokens of the day's events.</summary>
    private List<DailyMissionServerData> Offered(EventRun day, int level)
    {
        List<DailyMissionServerData> missions = Configured(level);
        foreach (DailyMissionServerData mission in missions)
            mission.prize_bundle = WithTokens(day, mission.prize_bundle);
        return missions;
    }

    /// <summary>Adds the tokens of the day's other events. Players who don't take part in them get the backup, which holds none.</summary>
    private PrizeBundle WithTokens(EventRun day, PrizeBundle prize) => events.TokensWithin(day.Start, day.End)
        .Aggregate(prize, (sum, token) => token.AddTo(sum, token.Rates.PerDailyMission, catalog));

    /// <summary>Returns the player's progress of the day. The goals depend on the player's level when the progress was first stored.</summary>
    private Progress ReadProgress(PlayerSession player, EventRun day) => Read<Progress>(player, day) ?? new Progress(player.Level, []);

    private List<DailyMissionServerData> Configured(int level)
    {
        List<DailyMissionServerData> missions = Template["config"]!["daily_missions"].Deserialize<List<DailyMissionServerData>>(Json.Options)!;
        foreach (DailyMissionServerData mission in missions.Where(
            mission => mission.mission_type == PlayerActionType.WIN_COINS || mission.target_vc == Currencies.COINS))
            mission.effort = Amounts.Times(mission.effort, economy.CoinValue(level));
        return missions;
    }

    /// <summary>Cached, because each turn of each player needs the missions, and reading them takes longer than the turn.</summary>
    private List<DailyMissionServerData> MissionsOf(int level)
    {
        if (!byLevel.TryGetValue(level, out List<DailyMissionServerData>? missions))
            byLevel.Add(level, missions = Configured(level));
        return missions;
    }

    private List<DailyMission> Load(Progress progress) => [.. DailyMissionsFactory
        .CreateMissions(
            MissionsOf(progress.Level), new MissionsProgress { missions = progress.Missions }, problem => throw new InvalidDataException(problem))
        .Values.SelectMany(stage => stage)];

    private void Save(PlayerSession player, EventRun day, Progress progress, List<DailyMission> missions) =>
        Write(player, day, progress with
        {
            Missions = [.. missions.Select(mission => new MissionProgressDto
            {
                mission_id = mission.GetUniqueId(), score = mission.Score, is_claimed = mission.IsClaimed,
            })],
        });

    private static EventStage Stage(List<DailyMission> missions) =>
        missions.Find(mission => !mission.IsClaimed)?.EventStage ?? EventStage.COMPLETED;

    internal sealed record ClaimRequest(string MissionId);

    internal sealed record Progress(int Level, List<MissionProgressDto> Missions);
}
