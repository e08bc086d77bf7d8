using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>For some days, each island that a player finishes brings an extra prize.</summary>
internal sealed class IslandRush : TimedEvent, IActionListener
{
    /// <summary>The name of the setting that chooses between the event's older and newer popups.</summary>
    public const string SETTINGS = "island_rush_configuration";

    private readonly EventPrizes prizes;
    private readonly TitleData titleData;
    private readonly IslandStores islands;
    private readonly List<BundleSet> tiers;

    /// <exception cref="InvalidDataException">The event has no prizes.</exception>
    public IslandRush(EventFrame frame, EventPrizes prizes, TitleData titleData, IslandStores islands) : base(frame, "IslandRush", "rush/event")
    {
        (this.prizes, this.titleData, this.islands) = (prizes, titleData, islands);
        tiers = Template["config"]?["prize_bundle_ids"].Deserialize<List<BundleSet>>(Json.Options) ?? [];
        if (tiers.Count == 0)
            throw new InvalidDataException("The rush needs \"prize_bundle_ids\"");
    }

    private bool UsesNewFlow => titleData.Texts.TryGetValue(SETTINGS, out string? flags) && Json.Read<Flags>(flags).UseNewFlow;
    private string Multipliers => (string?)Template["config"]!["vcmultipliers_id"] ?? "";

    /// <summary>
    /// Pays the prize for a finished island. The event begins at its opening level, and only higher levels count. The prize also depends on
    /// the level.
    /// </summary>
    public void OnAction(PlayerSession player, PlayerAction action)
    {
        if (action is not IslandCompleted || Told(player) is not { } run || player.Level <= run.Slot.Open)
            return;

        int score = Read<int>(player, run);
        if (score >= tiers.Count)
            return;

        Write(player, run, score + 1);
        PrizeBundle prize = prizes.For(player).GetValidPrizeBundle(tiers[score]);
        prizes.Pay(player, prize, Multipliers);
        WaitingPrizes.Add(player, new WaitingPrize(
            $"{WaitingSources.RUSH}_{run.ConfigId}_{score}", WaitingSources.RUSH, player.Level, prize, Multipliers));
    }

    protected override bool Describe(Pull pull, EventRun run, EventEntry entry)
    {
        int score = Read<int>(pull.Player, run);

        // Players on the last level can't finish another island, so the event isn't shown to them.
        if (score == 0 && pull.Player.Level >= islands.MaxLevel)
            return false;

        entry.Score = score;

        // The older popup shows the completed event until its end, so the event stays running for it.
        entry.Status = score >= tiers.Count && UsesNewFlow ? EventEntry.FINISHED : EventEntry.RUNNING;
        entry.CustomData = TimedEvents.TutorialOf(pull.Player, Id);
        return true;
    }

    private sealed record Flags([property: JsonPropertyName("use_new_flow")] bool UseNewFlow = false);
}
