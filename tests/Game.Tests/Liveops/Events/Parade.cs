using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tests.Liveops;

/// <summary>The smallest possible event with a points bar.</summary>
public sealed class Parade : BarLiveopsEvent<Parade>
{
    protected override async Task<DateTime?> Init(Client client, string res, Catalog catalog, LiveopsConfig config)
    {
        var settings = Json.Read<BarEventStructure<LiveopsStructure>>(res)!;
        Take(settings, config);
        await TakeBar(settings.GaeBase, config);
        return config.serverTime;
    }
}

public sealed class ParadeManager(EventFrame frame) : BarEvent<Parade>(frame, "Parade"), IBucketItemHandler
{
    /// <summary>The calls that the event has received, in their order.</summary>
    public List<string> Heard { get; } = [];

    public override string[] BucketItemIds => [SampleEvent.TREASURE];

    /// <summary>The id of the event whose settings say how treasures fly.</summary>
    public string ShowsLike { get; set; } = "Parade";

    protected override string PointsId => "PP";
    protected override string TreasurePicture => "balloon";
    protected override string ConfigurationName => ShowsLike;

    protected override void Bind(Router router) => Badge = router.Put(Place.Left1, "paradeBadge", new TournamentBadgeLayout("balloon", "Trail"));
    protected override async Task<PopUp?> RenderPopup() => await RenderBarPopup("gae");
    protected override void Open(bool isFirstTime) => Heard.Add(isFirstTime ? "joined" : "open");

    protected override void Show()
    {
        base.Show();
        Heard.Add("shown");
    }

    protected override void End()
    {
        base.End();
        Heard.Add("over");
    }

    [Follows(EventType.AppLoad)]
    public sealed class Predicate(ParadeManager parade) : EntryPopupPredicate(parade);
}

[Asset("ManagerConfigurations/LateConfig")]
internal sealed record LateConfiguration() : Configuration(CollectableRewardDelay: 3f);

[Asset("ManagerConfigurations/StillConfig")]
internal sealed record StillConfiguration() : Configuration(ShowCollectableEffect: false);
