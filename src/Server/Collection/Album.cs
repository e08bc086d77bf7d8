using System.Text.Json;
using System.Text.Json.Nodes;
using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>The season's album. It runs by the player's own calendar, with the cards of the season in which it began.</summary>
internal sealed class Album : CardEvent
{
    public const string ID = "SeasonalAlbums";

    private readonly CardBook book;
    private readonly CardSeasons seasons;
    private readonly TimeSpan announcement;

    /// <exception cref="InvalidDataException">The album has no prize for its completion, or no bar.</exception>
    public Album(EventFrame frame, CardBook book, CardSeasons seasons) : base(frame, ID, "album/event")
    {
        (this.book, this.seasons) = (book, seasons);
        JsonNode? config = Template["config"];
        announcement = TimeSpan.FromSeconds(config?["pre_release_duration"]?.GetValue<int>() ?? 0);
        CompletionPrizes = config?["completion_prize"].Deserialize<List<BundleSet>>(Json.Options) ?? [];
        if (CompletionPrizes.Count == 0 || config?["gaeBase"] == null)
            throw new InvalidDataException("The album needs a \"completion_prize\", and the \"gaeBase\" of its bar");
    }

    public override string[] ItemClasses => ["PackTicket", Card.SEASONAL, Card.CHASE, Card.JOKER];

    public GaeBaseServerData Bar => EventContent.ReadBar(Settings["gaeBase"]!);

    /// <summary>The prizes for completing the album the first time, the second time and so on.</summary>
    public List<BundleSet> CompletionPrizes { get; }

    /// <summary>Whether the player can win cards: from the album's opening level on, and only after the days in which it is announced.</summary>
    public override bool GivesCurrency(PlayerSession player) =>
        Open(player) is { } run && Frame.Now >= run.Start + announcement;

    /// <summary>The sets of the player's present album, whatever their level; empty without one.</summary>
    public IEnumerable<CardSet> SetsOf(PlayerSession player) => FindSeason(player) is { } season ? book.AlbumOf(season) : [];

    /// <summary>The season whose cards the player's present album has; null without an album.</summary>
    public int? FindSeason(PlayerSession player) => Run(player) is { } run ? seasons.Of(player, run) : null;

    public EventRun? Run(PlayerSession player) =>
        Frame.Calendar.Find(player, Id, Frame.Now) is { } run && Frame.Now < run.End + AfterEnd.Cards ? run : null;

    /// <summary>
    /// Whether the player's album has begun. One that starts in the future shows that the machine's clock was set back, and albums that seem to
    /// be over then aren't.
    /// </summary>
    public bool HasBegun(PlayerSession player) => Run(player) is { } run && run.Start <= Frame.Now;

    /// <summary>The album's run. It is found for some minutes after its end too, for cards that were won before.</summary>
    public EventRun? OpenLately(PlayerSession player) => OpenLately(player, AfterEnd.Cards);

    public AlbumProgress Progress(PlayerSession player, EventRun run) => Read<AlbumProgress>(player, run) ?? new AlbumProgress();

    public void Save(PlayerSession player, EventRun run, AlbumProgress progress) => Write(player, run, progress);

    protected override bool Describe(Pull pull, EventRun run, EventEntry entry)
    {
        AlbumProgress progress = Progress(pull.Player, run);
        entry.AlbumCompletionCount = progress.BegunAnew;
        entry.CustomData = new JsonObject
        {
            ["midchase_applied"] = progress.IsChaseApplied,
            ["midchase_won"] = JsonSerializer.SerializeToNode(progress.WonChase)
        };
        Describe(entry, book.AlbumOf(seasons.Of(pull.Player, run)));
        return true;
    }
}
