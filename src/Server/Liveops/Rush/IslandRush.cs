using System.Text.Json.Nodes;

namespace Kestrane.Server;

/// <summary>For some days, each island that a player finishes brings a prize of its own.</summary>
internal sealed class IslandRush(EventFrame frame, EventPrizes prizes) : TimedEvent(frame, "IslandRush", "rush/event"), IActionListener
{
    private JsonNode Config => Template["config"]!;
    private List<PrizeSet> Tiers => field ??= PrizeSet.ReadAll(Config["prize_bundle_ids"]!);

    /// <summary>The level at which it begins is where she stands; those above it count.</summary>
    public void OnAction(PlayerSession player, PlayerAction action)
    {
        if (action is not IslandCompleted || Told(player) is not { } run || player.Level <= run.Slot.Open)
            return;

        int score = Read<int>(player, run);
        if (score >= Tiers.Count)
            return;

        Write(player, run, score + 1);
        prizes.Pay(player, Tiers[score], Config["vcmultipliers_id"]!.GetValue<string>());
    }

    protected override bool Describe(Pull pull, EventRun run, EventEntry entry)
    {
        int score = Read<int>(pull.Player, run);
        entry.Score = score;
        entry.Status = score >= Tiers.Count ? EventEntry.FINISHED : EventEntry.RUNNING;
        entry.CustomData = TimedEvents.TutorialOf(pull.Player, Id);
        return true;
    }
}
