using Kestrane.Ombrix;
using Kestrane.Stage;
using static Kestrane.Tarnhold.TriggerEventsManager;
using IIntroducesItself = Kestrane.Tarnhold.IIntroducesItself;

namespace Kestrane.Tests.Ui;

public sealed class PopupsShould : IDisposable
{
    private readonly HeadlessGame game = new(typeof(Popups).Assembly);
    private readonly Popups queue;
    private readonly TestPredicates predicates = new();

    public PopupsShould()
    {
        queue = game.Host.Scenes.Active.AddCanvas("Popups").With<Popups>();
        queue.predicateManager = predicates;
        game.RunFrame();
    }

    [Fact]
    public void ShowOneAfterTheOtherInTheirOrder()
    {
        PopUp first = Make("first", afterCloseDelay: 0.5f), second = Make("second"), overlay = Make("overlay", isOverlay: true);
        Open(first);
        Open(second);
        Open(second);
        Open(overlay);
        Assert.Equal(["first", "overlay"], Seen());
        Assert.Equal(3, queue.OpenPopupsAmount);

        queue.Close(overlay);
        queue.Close(first);
        game.Run(0.1f);
        Assert.Equal([], Seen());

        game.Run(0.5f);
        Assert.Equal(["second"], Seen());
    }

    /// <summary>
    /// The code that opens an overlay may block the game until the overlay is closed. If another popup covered it, the game would be
    /// blocked for ever.
    /// </summary>
    [Fact]
    public void KeepAnOverlayAboveLaterPopups()
    {
        PopUp first = Make("first", afterCloseDelay: 0.5f), second = Make("second"), overlay = Make("overlay", isOverlay: true);
        Open(first);
        Open(second);
        queue.Close(first);
        Open(overlay);
        game.Run(1f);
        Assert.Equal(["second", "overlay"], Seen());
        Assert.True(overlay.Transform.SiblingIndex > second.Transform.SiblingIndex);
    }

    /// <summary>Bubbles lie over popups, of which some come by themselves.</summary>
    [Fact]
    public void CloseAnOpenBubble()
    {
        Tooltip bubble = game.Host.Scenes.Active.AddCanvas("Page").With<Tooltip>();
        game.RunFrame();
        Open(Make("news"));
        Assert.Equal((false, "news"), (bubble.SceneObject.IsActive, Assert.Single(Seen())));
    }

    /// <summary>
    /// Two popups with prizes would show through each other, so an overlay has to wait until a popup that stands alone is closed.
    /// </summary>
    [Fact]
    public void KeepAnOverlayWaitingForAPopupThatStandsAlone()
    {
        PopUp first = Make("first"), alone = Make("alone", isOverlay: true), overlay = Make("overlay", isOverlay: true);
        alone.standsAlone = true;
        Open(first);
        Open(alone);
        Open(overlay);
        Assert.Equal(["first", "alone"], Seen());

        queue.Close(alone);
        game.RunFrame();
        Assert.Equal(["first", "overlay"], Seen());
    }

    [Fact]
    public void CloseARepeatedPopupAsOftenAsItWasOpened()
    {
        PopUp stranger = queue.Add<PopUp>("stranger").Hidden();
        (stranger.id, stranger.canBeCosecutive) = ("stranger", true);
        Open(stranger);
        Open(stranger);
        queue.Close(stranger);
        game.RunFrame();
        Assert.Equal(["stranger"], Seen());

        queue.Close(stranger);
        game.RunFrame();
        Assert.Equal(0, queue.OpenPopupsAmount);
        Assert.Empty(queue.popUps);
    }

    [Fact]
    public void NotShowAPopupThatWasClosedBeforeItOpened()
    {
        PopUp slow = Make("slow", beforeOpenDelay: 0.3f), next = Make("next");
        Open(slow);
        queue.Close(slow);
        Open(next);
        game.Run(1f);
        Assert.Equal(["next"], Seen());
    }

    [Fact]
    public void HideAPopupWhateverItsListenersDo()
    {
        game.ExpectsErrors = true;
        PopUp broken = Make("broken"), next = Make("next");
        broken.OnDeactivate += () => throw new InvalidOperationException("a broken listener");
        Open(broken);
        Open(next);
        queue.Close(broken);
        game.RunFrame();
        Assert.Equal(["next"], Seen());
    }

    [Fact]
    public void CoverSlowWorkOnlyWhenItIsSlow()
    {
        Make("loading");
        Task quick = queue.WithLoader(() => game.Host.Clock.Delay(0.3f), graceTime: 1f);
        Task slow = queue.WithLoader(() => game.Host.Clock.Delay(3f), graceTime: 1f);
        game.Run(0.9f);
        Assert.Equal([], Seen());
        game.Run(0.5f);
        Assert.Equal(["loading"], Seen());
        game.Run(2f);
        Assert.Equal([], Seen());
        Assert.True(quick.IsCompletedSuccessfully && slow.IsCompletedSuccessfully);
    }

    /// <summary>A busy machine draws few frames. The cover must still fade in, instead of being dark in its first frame.</summary>
    [Fact]
    public void FadeTheCoverInOnABusyMachine()
    {
        queue.WithLoader(() => game.Host.Clock.Delay(3f), 0f).Forget("Working");
        CanvasGroup cover = game.Find<PopUp>().SceneObject.Get<CanvasGroup>()!;
        float before = 0f, fastest = 0f;
        for (int frame = 0; frame < 14; frame++, before = cover.Alpha)
        {
            game.Leave(0.2f);
            fastest = MathF.Max(fastest, cover.Alpha - before);
        }

        Assert.InRange(fastest, 0.01f, 0.2f);
        Assert.Equal(1f, cover.Alpha);
    }

    /// <summary>Without a grace time the caller doesn't wait for the work, so its failure is only logged.</summary>
    [Theory]
    [InlineData(0f, false)]
    [InlineData(1f, true)]
    public void UncoverTheGameWhenWorkFails(float graceTime, bool isPassedOn)
    {
        game.ExpectsErrors = true;
        Task work = queue.WithLoader(() => Fail(2f), graceTime);
        Task other = queue.WithLoader(() => game.Host.Clock.Delay(3f), graceTime);
        game.Run(2.5f);
        Assert.Equal((true, isPassedOn), (work.IsCompleted, work.IsFaulted));
        Assert.Equal(["loading"], Seen());
        game.Run(1f);
        Assert.True(other.IsCompleted);
        Assert.Equal([], Seen());

        async Task Fail(float seconds)
        {
            await game.Host.Clock.Delay(seconds);
            throw new InvalidOperationException("a broken call");
        }
    }

    [Fact]
    public void RunAChainToItsEndWhateverFailsInIt()
    {
        game.ExpectsErrors = true;
        PopUp first = Make("first"), second = Make("second");
        predicates.Known["Two"] = new TestPredicate(first, second);
        predicates.Known["Broken"] = new TestPredicate();
        queue.events = [new PopupEvent(EventType.AppLoad, 0f, "Missing", "Broken", "Two")];
        var heard = new List<string>();
        queue.OnActivatePopupsFromEventStart += _ => throw new InvalidOperationException("a broken listener");
        queue.OnActivatePopupsFromEventStart += type => heard.Add($"start {type}");
        queue.OnActivatePopupsFromEventEnd += type => heard.Add($"end {type}");

        Task chain = queue.ActivatePopupsFromEvent(EventType.AppLoad, null, "");
        game.RunFrame();
        Assert.Equal(["first"], Seen());
        Assert.True(queue.HasEventInStack(EventType.AppLoad));

        queue.Close(first);
        game.RunFrame();
        Assert.Equal(["second"], Seen());

        queue.Close(second);
        game.RunFrame();
        Assert.True(chain.IsCompletedSuccessfully);
        Assert.Equal(["start AppLoad", "end AppLoad"], heard);
        Assert.False(queue.HasEventsInStack());
    }

    [Fact]
    public void KeepAnnouncementsForAnotherTimeAfterTwoPopups()
    {
        PopUp gift = Make("gift"), news = Make("news"), album = Make("album"), prize = Make("prize");
        predicates.Known["Gift"] = new TestPredicate(gift);
        predicates.Known["News"] = new TestPredicate(news) { IsAnnouncement = true };
        predicates.Known["Album"] = new TestPredicate(album) { IsAnnouncement = true };
        predicates.Known["Prize"] = new TestPredicate(prize);
        queue.events = [new PopupEvent(EventType.AppLoad, 0f, "Gift", "News", "Album", "Prize")];

        Task chain = queue.ActivatePopupsFromEvent(EventType.AppLoad, null, "");
        foreach (PopUp expected in new[] { gift, news, prize })
        {
            game.RunFrame();
            Assert.Equal([expected.id], Seen());
            queue.Close(expected);
        }

        game.RunFrame();
        Assert.True(chain.IsCompletedSuccessfully);
    }

    /// <summary>An event may end while the player reads about another one. That is no error, which would fail this test.</summary>
    [Fact]
    public void SkipAnAnnouncementThatIsNoLongerDue()
    {
        var events = Array.ConvertAll((string[])["cup", "race", "fair"], id => new Announced(Make(id)));
        predicates.Known["Events"] = new Announcements(events);
        queue.events = [new PopupEvent(EventType.AppLoad, 0f, "Events")];

        Task chain = queue.ActivatePopupsFromEvent(EventType.AppLoad, null, "");
        game.RunFrame();
        Assert.Equal(["cup"], Seen());

        events[1].IsOver = true;
        queue.Close(events[0].Popup);
        game.RunFrame();
        Assert.Equal(["fair"], Seen());

        queue.Close(events[2].Popup);
        game.RunFrame();
        Assert.True(chain.IsCompletedSuccessfully);
    }

    [Theory]
    [InlineData("", "")]
    [InlineData("dice", "dice")]
    [InlineData("dice", null)]
    public void HoldAChainBetweenTwoPopupsWhileItIsPaused(string eventId, string? pauseId)
    {
        IDisposable? hold = null;
        PopUp first = Make("first"), second = Make("second");
        predicates.Known["Two"] = new TestPredicate(first, second);
        queue.events = [new PopupEvent(EventType.AppLoad, 0f, "Two")];
        queue.OnTriggerPopup += (popup, _) =>
        {
            if (popup == first)
            {
                if (pauseId == null)
                    hold = queue.Hold();
                else
                    queue.Pause(pauseId);
            }
        };

        queue.ActivatePopupsFromEvent(EventType.AppLoad, null, eventId).Forget("Running a chain");
        queue.Close(first);
        game.Run(1f);
        Assert.Equal([], Seen());

        hold?.Dispose();
        queue.Continue(pauseId ?? "");
        game.RunFrame();
        Assert.Equal(["second"], Seen());
    }

    [Fact]
    public void NoteThatAChainIsHeldForLongOnlyWhenThePlayerHasNothingToClose()
    {
        string log = Path.Combine(game.Host.App.DataFolder, "log.txt");
        PopUp first = Make("first"), longRead = Make("long read");
        predicates.Known["One"] = new TestPredicate(first);
        queue.events = [new PopupEvent(EventType.AppLoad, 0f, "One")];
        queue.OnTriggerPopup += (_, _) => queue.Pause("");
        queue.ActivatePopupsFromEvent(EventType.AppLoad, null, "").Forget("Running a chain");
        queue.Close(first);

        Open(longRead);
        game.Run(60f);
        Assert.False(IsNoted());

        queue.Close(longRead);
        game.Run(15f);
        Assert.True(IsNoted());
        queue.Continue();

        bool IsNoted() => File.Exists(log) && File.ReadAllText(log).Contains("held for long after \"first\"", StringComparison.Ordinal);
    }

    public void Dispose() => game.Dispose();

    private PopUp Make(
        string id, float beforeOpenDelay = 0f, float afterCloseDelay = 0f, bool isOverlay = false)
    {
        PopUp popup = queue.Add<PopUp>(id).Hidden();
        popup.id = id;
        popup.beforeOpenDelay = beforeOpenDelay;
        popup.afterCloseDelay = afterCloseDelay;
        popup.isCanBeOverlay = isOverlay;
        queue.Know(popup);
        return popup;
    }

    private void Open(PopUp popup) => queue.Open(popup).Forget("Opening a popup");

    private IEnumerable<string> Seen() =>
        queue.popUps.Where(popup => popup.SceneObject.IsActive).Select(popup => popup.id);

    private sealed class TestPredicates : PredicateManager
    {
        public Dictionary<string, PredicateRender> Known { get; } = [];

        public override IReadOnlyList<Type> GetAvailableTypes() => [typeof(TestPredicate)];
        public override PredicateRender? GetPredicate(string type) => Known.GetValueOrDefault(type);
    }

    private sealed class Announcements(params IIntroducesItself[] events) : EntryPopupPredicate(events);

    private sealed class Announced(PopUp popup) : IIntroducesItself
    {
        public PopUp Popup => popup;
        public bool IsOver { get; set; }
        public string LiveopsID => popup.id;
        public bool ShowEntryPopup() => !IsOver;
        public Task<PopUp?> RenderEntryPopup() => Task.FromResult<PopUp?>(popup);
        public bool ActivateNextPhase() => false;
    }

    /// <summary>Shows its popups in order, and fails if it has none.</summary>
    private sealed class TestPredicate(params PopUp[] popups) : PredicateRender
    {
        private int next;

        public bool IsAnnouncement { get; init; }
        public override bool CanWait => IsAnnouncement;

        public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) =>
            popups.Length > 0 ? Task.FromResult(popups.Length) : throw new InvalidOperationException("a broken predicate");

        public override Task<PopUp?> Render(EventType eventsType) => Task.FromResult<PopUp?>(popups[next++]);
    }
}
