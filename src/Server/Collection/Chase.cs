using Kestrane.Rules;

namespace Kestrane.Server;

/// <summary>
/// Additional sets for a limited time, for players whose album lasts as long. Completing all of them raises the prize for the whole album.
/// </summary>
internal sealed class Chase(EventFrame frame, Album album, CardBook book, CardSeasons seasons, TitleData titleData)
    : CardEvent(frame, "MidChase", "album/chase")
{
    private const string SWITCH = "album_mid_chase_configuration";

    public override bool NeedsArt => false;

    public float Multiplier => Settings["album_multiplier"]?.GetValue<float>() ?? 1f;

    public IEnumerable<string> MultipliedCurrencies =>
        (Settings["album_multiplier_currencies"]?.AsArray() ?? []).Select(code => code!.GetValue<string>());

    /// <summary>The sets of the present chase, also after its end while the player can still see the result.</summary>
    public IEnumerable<CardSet> SetsOf(PlayerSession player) => Run(player) is { } run ? book.ChaseOf(seasons.OfChase(player, run)) : [];

    public EventRun? Run(PlayerSession player) => Announced(player, Frame.Now) is { } run && player.Level >= run.Slot.Lock ? run : null;

    /// <summary>What the present chase adds to the album's prize; null until the player has all of its cards.</summary>
    public ChaseRaise? FindRaise(PlayerSession player, IReadOnlyDictionary<string, int> copies)
    {
        Card[] cards = [.. SetsOf(player).SelectMany(set => set.Cards)];
        return cards.Length > 0 && cards.All(card => copies.ContainsKey(card.Id)) ? new(Multiplier, [.. MultipliedCurrencies]) : null;
    }

    protected override EventRun? Announced(PlayerSession player, DateTimeOffset now) =>
        !titleData.IsSwitchedOff(player, SWITCH) && base.Announced(player, now) is { } run
            && album.Run(player) is { } running && running.End >= run.End ? run : null;

    protected override bool Describe(Pull pull, EventRun run, EventEntry entry)
    {
        entry.CustomData = TimedEvents.TutorialOf(pull.Player, Id);
        Describe(entry, book.ChaseOf(seasons.OfChase(pull.Player, run)));
        return true;
    }
}
