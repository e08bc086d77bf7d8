using Kestrane.Ombrix;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tests.Liveops;

/// <summary>As little as an event has to write.</summary>
public sealed class Parade : LiveopsEvent<Parade>
{
    protected override Task<DateTime?> Init(Client client, string res, Catalog catalog, LiveopsConfig config)
    {
        Take(Json.Read<EventStructure<LiveopsStructure>>(res), config);
        return Task.FromResult(config.serverTime);
    }
}

public sealed class ParadeManager(EventFrame frame) : TimedEvent<Parade>(frame, "Parade")
{
    /// <summary>What it was told, in that order.</summary>
    public List<string> Heard { get; } = [];

    protected override void Bind(Router router) => Badge = router.Put(Place.Left1, "paradeBadge", new StickerLayout("balloon"));
    protected override void Show() => Heard.Add("shown");
    protected override void Open(bool isFirstTime) => Heard.Add(isFirstTime ? "joined" : "open");
    protected override void End() => Heard.Add("over");
    protected override Task<PopUp?> RenderPopup() => Frame.Router.popUps.FindAsync("liteModeEntryPopup");

    [Follows(EventType.AppLoad, 5)]
    public sealed class Predicate(ParadeManager parade) : EntryPopupPredicate(parade);
}
