using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>
/// Players build houses, each with one friend. Treasures on pillars fill a bar that brings spins of the wheel. The building itself is in
/// <see cref="PartnersMatches"/>, and the agreement between friends in <see cref="Partnerships"/>.
/// </summary>
internal sealed class BarnRaising : SceneEvent<BarnRaising.Progress>
{
    private const int FIRST_SPINS = 5;

    /// <summary>
    /// Neighbours add this many points to a house, in this many portions, and finish this long before the event's end. A neighbour who is
    /// asked late takes half of the remaining time.
    /// </summary>
    private const int NEIGHBOURS_SHARE = 100, PORTIONS = 10;
    private static readonly TimeSpan spare = TimeSpan.FromHours(12);

    /// <summary>More barns than these couldn't be told apart on the meadow.</summary>
    private const int MOST_PARTNERS = 16;

    private readonly Neighbours neighbours;

    public BarnRaising(EventFrame frame, PointBars bars, Neighbours neighbours)
        : base(frame, bars, "Partners", "partners/event", treasure: "partners_collectable", FIRST_SPINS)
    {
        this.neighbours = neighbours;
        House = new TrailPhase(Template, Template["config"]!["trail_config"]!);
        GrandPrize = EventContent.ReadGrandPrize(Template["config"]!);
        Count = Template["config"]!["partners_count"]!.GetValue<int>();
        if (Count is < 1 or > MOST_PARTNERS)
            throw new InvalidDataException($"The \"partners_count\" is 1 to {MOST_PARTNERS}");
    }

    public override string Currency => Currencies.PARTNERS_SPINS;

    /// <summary>The steps of a house, with their prizes.</summary>
    public TrailPhase House { get; }

    /// <summary>The number of houses to build.</summary>
    public int Count { get; }

    /// <summary>The prize for completing all houses.</summary>
    public BundleSet GrandPrize { get; }

    /// <summary>The id of the multipliers that scale coins with the player's level.</summary>
    public string? Multipliers => (string?)Template["config"]!["vcmultipliers_id"];

    /// <summary>Whether all houses are finished.</summary>
    public override bool IsComplete(Progress progress) =>
        progress.Partners.Count >= Count && progress.Partners.TrueForAll(partner => House.Trail.IsCompleted(partner.Location));

    /// <summary>Returns the partner's present points, including those that the player hasn't seen.</summary>
    public int ScoreOf(PlayerSession player, EventRun run, Partner partner)
    {
        if (neighbours.Find(partner.Id) == null)
            return player.Players.Find(partner.Id) is { } other ? Read<Progress>(other, run)?.Find(player.Id)?.Score ?? 0 : 0;

        TimeSpan left = run.End - partner.Since, needed = left > 2 * spare ? left - spare : left / 2;
        return needed <= TimeSpan.Zero ? 0
            : (int)Math.Clamp((Frame.Now - partner.Since) / needed * PORTIONS, 0, PORTIONS) * NEIGHBOURS_SHARE / PORTIONS;
    }

    /// <summary>All houses, as the game reads them.</summary>
    public Dictionary<string, object> Describe(PlayerSession player, EventRun run, Progress progress) => progress.Partners.ToDictionary(
        partner => partner.Id,
        object (partner) => new
        {
            userScore = partner.Score,
            lastSeenPartnerScore = partner.Seen,
            currentPartnerScore = Math.Max(partner.Seen, ScoreOf(player, run, partner)),
        });

    protected override void Describe(PlayerSession player, EventRun run, Progress progress, EventEntry entry)
    {
        // A finished event without this status would be restarted by the game within a minute.
        entry.Status = IsComplete(progress) ? EventEntry.FINISHED : EventEntry.RUNNING;
        entry.Partnerships = new
        {
            partnership_scores = Describe(player, run, progress),
            partner_user_ids = progress.Partners.Select(partner => partner.Id),
        };
    }

    internal sealed record Progress(int Points, List<Partner> Partners, string? Match) : SceneProgress(Points, Match)
    {
        public Progress() : this(Points: 0, [], Match: null)
        {
        }

        public Partner? Find(string id) => Partners.Find(partner => partner.Id == id);

        public Progress With(Partner changed) =>
            this with { Partners = Partners.ConvertAll(partner => partner.Id == changed.Id ? changed : partner) };
    }
}
