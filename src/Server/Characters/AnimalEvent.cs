using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>An event in which the player wins an animal step by step. Its tokens come from the mission bar.</summary>
internal abstract class AnimalEvent : TimedEvent
{
    private readonly Catalog catalog;
    private readonly EventPrizes prizes;
    private readonly Actions actions;
    private readonly List<ChallengeStep> way;
    private readonly Dictionary<int, AnimalChallengePrize> milestones;

    /// <summary>The last prize by animal, where the content doesn't want the same for all.</summary>
    private readonly Dictionary<string, AnimalChallengePrize> bundles;
    private readonly string multipliersId;
    private readonly string[] animals;
    protected readonly TimeSpan grace;

    protected AnimalEvent(EventFrame frame, Catalog catalog, EventPrizes prizes, Actions actions, string id, string content)
        : base(frame, id, content)
    {
        (this.catalog, this.prizes, this.actions) = (catalog, prizes, actions);
        JsonNode config = Template["config"]!;
        way = config["challenge_steps"].Deserialize<List<ChallengeStep>>(Json.Options)!;
        milestones = config["milestones"].Deserialize<Dictionary<int, AnimalChallengePrize>>(Json.Options)!;
        bundles = config["animal_bundles"]?.Deserialize<Dictionary<string, AnimalChallengePrize>>(Json.Options) ?? [];
        multipliersId = config["vcmultipliers_id"]!.GetValue<string>();
        grace = TimeSpan.FromSeconds(config["grace_period_in_seconds"]!.GetValue<int>());
        animals =
        [
            .. Template["animals"].Deserialize<string[]>(Json.Options)!
                .Union(catalog.Items.Where(item => item.ItemClass == Catalog.CHARACTER_CLASS).Select(item => item.ItemId)),
        ];

        if (way.Count == 0 || way.Exists(step => step.SubstepCount == 0 || step.challenge_substeps!.Exists(part => part.price < 0)))
            throw new InvalidDataException("Each step to an animal needs at least one part, and no price can be below 0");
        if (Array.Find(animals, animal => FindBundle(animal) == null) is { } unknown)
            throw new InvalidDataException($"There is no character \"{unknown}\"");

        int price = way.Sum(step => step.challenge_substeps!.Sum(part => part.price));
        if (price != milestones.Keys.Max())
            throw new InvalidDataException($"All steps to an animal cost {price}, but it is won at {milestones.Keys.Max()}");
        if (bundles.Values.Append(milestones[milestones.Keys.Max()])
            .Any(prize => !CanJoinAnimal(prize.prize_bundle) || !CanJoinAnimal(prize.backup_prize_bundle)))
            throw new InvalidDataException("Nothing but currencies can be added to an animal");
        if (animals.Select(animal => catalog.FindBrokenPrize(JsonSerializer.SerializeToNode(PrizeOf(animal), Json.Options)))
            .FirstOrDefault(problem => problem != null) is { } doubled)
            throw new InvalidDataException(doubled);
    }

    public override string Currency => Currencies.ANIMAL_TOKENS;

    /// <summary>Buys the next part for the animal that the player can win now. Returns false if there is none.</summary>
    public bool TryPurchase(PlayerSession player)
    {
        if (Told(player) is not { } run || player.Level < run.Slot.Open || Read<Progress>(player, run) is not { } progress
            || progress.Position.IsAtEnd(way))
            return false;

        actions.Take(player, Currencies.ANIMAL_TOKENS, progress.Position.PriceIn(way));
        ChallengePosition next = progress.Position.Next(way);
        Write(player, run, progress with { Step = next.Step, Substep = next.Substep, Score = next.Score });
        foreach ((int score, AnimalChallengePrize prize) in ChallengePosition.FindPrizes(milestones, progress.Score, next.Score))
            prizes.Pay(player, score == milestones.Keys.Max() ? PrizeOf(progress.Animal) : prize, multipliersId);
        return true;
    }

    /// <summary>The event isn't announced in the grace period at its end, in which the game only finishes what it has begun.</summary>
    protected override EventRun? Announced(PlayerSession player, DateTimeOffset now) =>
        base.Announced(player, now) is { } run && now < run.End - grace ? run : null;

    /// <summary>Whether the player still gets tokens. They end with the grace period's start, or when the animal is won.</summary>
    public override bool GivesCurrency(PlayerSession player) => Open(player) is { } run && Frame.Now < run.End - grace && !IsWon(player, run);

    /// <summary>Tokens are sold as long as the player gets them, so their sale ends with the grace period's start.</summary>
    public override EventRun? FindSale(PlayerSession player, DateTimeOffset at) =>
        base.FindSale(player, at) is { } run && at < run.End - grace && !IsWon(player, run) ? run with { End = run.End - grace } : null;

    protected override bool Describe(Pull pull, EventRun run, EventEntry entry)
    {
        PlayerSession player = pull.Player;
        if (Read<Progress>(player, run) is not { } progress)
        {
            if (FindMissing(player) is not { } animal)
                return false;

            Write(player, run, progress = new Progress(animal));
            player.Balances[Currencies.ANIMAL_TOKENS] = 0;
        }
        else if (!progress.Position.IsAtEnd(way) && (OwnedCharacters.Has(player, progress.Animal) || !animals.Contains(progress.Animal))
            && FindMissing(player) is { } other)
        {
            // The player may have got the animal from a new island meanwhile, or the content no longer has it. The progress is kept for the
            // next animal.
            Write(player, run, progress = progress with { Animal = other });
        }

        entry.Configuration["config"]!["animal_bundles"] = JsonSerializer.SerializeToNode(
            new Dictionary<string, AnimalChallengePrize> { [progress.Animal] = PrizeOf(progress.Animal) }, Json.Options);
        entry.VirtualCurrency = player.Balances[Currencies.ANIMAL_TOKENS];
        entry.CustomData = new State(progress.Step, progress.Substep, progress.Score, progress.Animal);
        return true;
    }

    protected bool IsWon(PlayerSession player, EventRun run) => Read<Progress>(player, run)?.Position.IsAtEnd(way) == true;

    private string? FindMissing(PlayerSession player) => Array.Find(animals, id => !OwnedCharacters.Has(player, id));

    /// <summary>Returns the animal, and the currencies that the content adds to it.</summary>
    private AnimalChallengePrize PrizeOf(string animal)
    {
        string bundle = FindBundle(animal)!.ItemId;
        AnimalChallengePrize written = bundles.GetValueOrDefault(animal) ?? milestones[milestones.Keys.Max()];
        return new()
        {
            prize_bundle = written.prize_bundle with { bundle_id = bundle },
            backup_prize_bundle = written.backup_prize_bundle with { bundle_id = bundle },
        };
    }

    /// <summary>Whether the prize holds no item but an animal, whose place the player's own one takes.</summary>
    private bool CanJoinAnimal(PrizeBundle prize) =>
        string.IsNullOrEmpty(prize.bundle_id) || Array.Exists(animals, animal => FindBundle(animal)!.ItemId == prize.bundle_id);

    private CatalogItem? FindBundle(string animal) => catalog.Items.FirstOrDefault(item => item.Bundle.BundledItems.Contains(animal));

    internal sealed record Progress(string Animal, int Step = 0, int Substep = 0, int Score = 0)
    {
        [JsonIgnore]
        public ChallengePosition Position => new(Step, Substep, Score);
    }

    private sealed record State(
        [property: JsonPropertyName("current_step")] int Step, [property: JsonPropertyName("current_substep")] int Substep,
        [property: JsonPropertyName("score")] int Score, [property: JsonPropertyName("liveop_animal")] string Animal);
}
