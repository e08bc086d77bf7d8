using System.Text.Json.Nodes;

namespace Kestrane.Server;

/// <summary>A weekend's market. Its own currency lies on pillars, pays for its goods, and expires with it.</summary>
/// <param name="letter">The last letter of the market's id. Six markets take turns.</param>
internal abstract class Market(EventFrame frame, Every<IMarketStall> stalls, char letter, string currency)
    : TimedEvent(frame, $"Mes{letter}", "market/event"), IOutcomeSource
{
    /// <summary>How many of forty pillars hold the market's currency.</summary>
    private const int PILLARS = 2;

    /// <summary>The field of "config" that has the names of all markets' currencies, by their codes.</summary>
    private const string TOKENS = "tokens";

    public override string Currency => currency;

    public IReadOnlyDictionary<string, double> OnPillars(PlayerSession player) => Open(player) is { } run && !Read<Progress>(player, run)!.IsComplete
        ? new Dictionary<string, double> { [$"mes_{char.ToLowerInvariant(letter)}_collectable"] = PILLARS }
        : [];

    public override bool GivesCurrency(PlayerSession player) => Open(player) is { } run && Read<Progress>(player, run) is { IsComplete: false };

    /// <summary>Ends the market if the player has bought everything. The rest of its currency expires.</summary>
    public void Complete(PlayerSession player)
    {
        if (Told(player) is not { } run || HasGoods(player))
            return;

        Write(player, run, new Progress(IsComplete: true));
        player.Balances[Currency] = 0;
    }

    protected override bool Describe(Pull pull, EventRun run, EventEntry entry)
    {
        if (Read<Progress>(pull.Player, run) == null && !HasGoods(pull.Player))
            return false;

        Progress progress = ReadOrBegin(pull.Player, run, new Progress(IsComplete: false), gift: 0);
        entry.VirtualCurrency = pull.Player.Balances[Currency];
        entry.IsComplete = progress.IsComplete;
        JsonObject config = entry.Configuration["config"]!.AsObject();
        config["tools"] = config[TOKENS]?[Currency]?.DeepClone();
        config.Remove(TOKENS);
        return true;
    }

    /// <summary>Removes the currency of a market that is over. The next one has another currency.</summary>
    protected override void Rest(PlayerSession player)
    {
        if (player.Balances[Currency] > 0)
            player.Balances[Currency] = 0;
    }

    private bool HasGoods(PlayerSession player) => stalls.Any(stall => stall.Sells(player, Currency));

    internal sealed record Progress(bool IsComplete);
}
