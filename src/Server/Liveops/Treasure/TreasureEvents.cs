using System.Text.Json.Nodes;

namespace Kestrane.Server;

/// <summary>The player digs in sand; in every other season, they pop balloons at a fair.</summary>
internal sealed class FortuneChase : TreasureEvent
{
    internal const string FAIR = "fair";

    /// <summary>The fields that both boards have in common, so the fair can't replace them.</summary>
    private static readonly string[] shared = ["GaeBase", "minigame_id", "prize_bundle", "backup_prize_bundle", "grand_prize_vc_multipliers_id"];

    public FortuneChase(EventFrame frame, PointBars bars, EventPrizes prizes, Actions actions)
        : base(frame, bars, prizes, actions, "FortuneChase", "treasure/chase", Currencies.SHOVELS, "fc", SAND, "poppin_craze")
    {
        if (Template[FAIR] is not JsonObject fair || fair["config"] is not JsonObject config)
            throw new InvalidDataException("There is no fair");

        CheckBoard(config);
        if (shared.FirstOrDefault(field => fair.ContainsKey(field) || config.ContainsKey(field)) is { } own)
            throw new InvalidDataException($"The fair can't have a \"{own}\" of its own");
    }

    public override string Title => $"{base.Title}, {Template[FAIR]!["config"]!["title"]}";

    protected override bool Describe(Pull pull, EventRun run, EventEntry entry)
    {
        if (IsFair(run))
            Change(entry.Configuration, Template[FAIR]!.AsObject());

        entry.Configuration.Remove(FAIR);
        return base.Describe(pull, run, entry);
    }

    protected override JsonNode? FindLook(EventRun run) => IsFair(run) ? Template[FAIR]![LOOK] : base.FindLook(run);

    private static bool IsFair(EventRun run) => run.Season % 2 != 0;
}

/// <summary>The player breaks rock to find crystals.</summary>
internal sealed class ZezezeRovudiriz(EventFrame frame, PointBars bars, EventPrizes prizes, Actions actions)
    : TreasureEvent(frame, bars, prizes, actions, "ZezezeRovudiriz", "treasure/mine", Currencies.PICKAXES, "ha", "zezezerovudiriz");
