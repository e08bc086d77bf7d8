using Kestrane.Ombrix;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tests.App;

/// <summary>A small event that joins the game as real events do.</summary>
public sealed class MadeUpEvent(Player player) : IFeature, ITellsMoments, ICollectableRewardGranter, ILiteModeHandler,
    IBucketItemProvider, IDisposable
{
    /// <summary>The calls that the event has received, in their order.</summary>
    public List<string> Heard { get; } = [];

    public event Action<Moment>? OnMoment;

    public IReadOnlyList<string> ItemTypes => ["Raid"];

    public void Init() => Heard.Add("init");

    public Task Load()
    {
        Heard.Add("load");
        return Task.CompletedTask;
    }

    public void OnSceneLoaded(Router router)
    {
        Heard.Add($"scene of level {player.Level}");
        Sticker badge = router.Put(Place.Left1, "madeUpBadge", new StickerLayout("paw"));
        router.prizeGranter.Add("TS", "madeUpTokens", "paw", badge.counter!);
        badge.Render(new() { ["id"] = "madeUp", ["isLocked"] = false, ["show_counter"] = true, ["counterAmount"] = 3L });
    }

    public Task GrantCollectableReward(string collectableId, Task<ProcessTurnResult>? processTurnTask)
    {
        Heard.Add("treasure");
        return Task.CompletedTask;
    }

    public Task<IBucketItem> GetById(string id) => Task.FromResult<IBucketItem>(new Raid(id, this));

    public Task EnterLiteMode() => Task.CompletedTask;
    public Task ExitLiteMode() => Task.CompletedTask;

    public void Complete() => OnMoment.Raise(new Moment(EventType.CompleteTrail));

    public void Dispose() => Heard.Add("end");

    private sealed record Raid(string Id, MadeUpEvent Made) : IPlayedItem
    {
        public string Name => Id;

        public Task Play()
        {
            Made.Heard.Add($"raid {Id}");
            return Task.CompletedTask;
        }

        public IEnumerable<(string Key, object? Value)> Describe() => [("attack_user", "Otto")];
    }

    [Follows(EventType.CompleteTrail)]
    public sealed class Predicate(MadeUpEvent made, Router router) : PredicateRender
    {
        public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) =>
            Task.FromResult(made.Heard.Contains("treasure") ? 1 : 0);

        public override Task<PopUp?> Render(EventType eventsType) => router.popUps.FindAsync("gameQuitPopup");
    }
}
