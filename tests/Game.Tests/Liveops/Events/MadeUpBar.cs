using Kestrane.Ombrix;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tests.Liveops;

/// <summary>As much as an event has to write: the server's mission bar, shown by a badge instead.</summary>
public sealed class MadeUpBar(EventFrame frame) : TimedEvent<Gae>(frame, "Gae")
{
    /// <summary>What it was told, in that order.</summary>
    public List<string> Heard { get; } = [];

    protected override void Bind(Router router) => Badge = router.Put(Place.Left1, "madeUpBadge", new StickerLayout("star"));
    protected override void Show() => Heard.Add("shown");
    protected override void Open(bool isFirstTime) => Heard.Add(isFirstTime ? "joined" : "open");
    protected override void End() => Heard.Add("over");
    protected override Task<PopUp?> RenderPopup() => Frame.Router.popUps.FindAsync("liteModeEntryPopup");

    [Follows(EventType.AppLoad, 5)]
    public sealed class Predicate(MadeUpBar bar) : EntryPopupPredicate(bar);
}
