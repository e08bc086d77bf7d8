/*
 * Builds a board with a duel's badge, three other stickers and the duel panel, and then plays one
 * moment of the duel, which each derived class passes as a function. Build only stores this work
 * in the BoardMoment, as the Router is looked up once a board is given. Open, Decide and End bring
 * the panel or the badge to a common state; longer animations are started without waiting for
 * their end, and a delay picks the moment to show.
 */
using Kestrane.Ombrix;
using Kestrane.Tarnhold;

namespace Kestrane.Stage;

/// <summary>The panel over the board at a certain moment of a duel.</summary>
internal abstract class DuelGallery(Func<DuelBadgePanel, Task> play, bool goesOn = false) : CanvasLayout<BoardMoment>
{
    /// <summary>
    /// One entry for each of the 5 milestones that the panel renders below.
    /// </summary>
    private static readonly Dictionary<string, object?>[] prizes =
    [
        new() { ["ST"] = 6L }, new() { ["GM"] = 3L }, new() { ["CN"] = 18_000L, ["ST"] = 5L }, new() { ["ST"] = 20L }, new() { ["GM"] = 10L },
    ];

    protected override void Build(Rect root, BoardMoment view)
    {
        view.goesOn = goesOn;
        view.play = async board =>
        {
            Router router = board.Host.Scenes.Find<Router>()!;
            // Put on the board before play runs, because Decide and DuelBeginning look the badge
            // up by its type.
            DuelBadge badge = router.Put(Place.Left2, "duelBadge", new DuelBadgeLayout(isStreak: true));
            // 402 seconds are 6:42, the text that Open writes on the panel's clock; change both
            // together.
            await badge.Render(new() { ["id"] = "duel", ["show_timer"] = true, ["seconds_remaining"] = 402 }, null);
            badge.RenderProgress(Progress(18, 13));
            badge.UpdateEventProgress(2, 5);
            badge.player.ShowFace("Avatar/fox");
            badge.ShowRival("Avatar/raccoon");
            foreach ((Place place, string picture) in ((Place, string)[])[(Place.Left1, "die"), (Place.Right1, "sprout"), (Place.Right2, "sunny")])
            {
                Sticker other = router.Put(place, picture, new StickerLayout(picture));
                other.Render(new() { ["id"] = picture, ["show_timer"] = true, ["seconds_remaining"] = 40_000, ["isLocked"] = false });
                other.ToggleBadge(show: true, 3);
            }

            // Filled here but not shown: Show is called in Open, so duelBoard and the two badge
            // pages, which don't go through Open, make no call to it.
            DuelBadgePanel panel = router.Put(Place.Panel, "duelPanel", new DuelBadgePanelLayout());
            panel.GetReady(Progress(18, 13));
            panel.playerView.ShowName("Marigold");
            panel.playerView.face.ShowFace("Avatar/fox");
            panel.ShowRival("Ada", "bear/crown");
            panel.eventTimerView.StartTimer(29 * 3600);
            panel.milestonesPanelView.Render(2, 5, prizes);
            await panel.grandPrizePanel.Render(new Dictionary<string, object?> { ["GM"] = 5L, ["ST"] = 15L }, showPhase: true, phaseIndex: 2);
            await play(panel);
        };
    }

    /// <summary>
    /// 30 is the score that decides a duel here: a win is 30 to 13 or 24, a loss 18 or 24 to 30.
    /// </summary>
    protected static DuelProgressData Progress(long own, long other) => new(30, own, other, PresserPointReached: false, "Build with 30 energy");

    /// <summary>
    /// Replaces the 18 to 13 set in Build with the given scores, and fixes the clock's text before
    /// the panel is shown.
    /// </summary>
    protected static async Task Open(DuelBadgePanel panel, long own, long other)
    {
        panel.GetReady(Progress(own, other));
        panel.clock.Text = "6:42";
        await panel.Show();
        await panel.Clock.GameDelay(0.5f);
    }

    /// <summary>The badge alone, when the duel is decided.</summary>
    protected static Task Decide(DuelBadgePanel panel, bool isWon)
    {
        DuelBadge badge = panel.Host.Scenes.Find<DuelBadge>()!;
        badge.RenderProgress(isWon ? Progress(30, 13) : Progress(18, 30));
        badge.ShowResult(isWon);
        return panel.Clock.GameDelay(0.5f);
    }

    /// <summary>
    /// Plays the end at 30 to 24 for a win, or 24 to 30 for a loss. PlayEnd isn't awaited, so later
    /// counts from its start: 0.05 seconds catch its beginning, 1.7 a much later point.
    /// </summary>
    protected static async Task End(DuelBadgePanel panel, bool isWon, float later)
    {
        await Open(panel, isWon ? 30 : 24, isWon ? 24 : 30);
        panel.PlayEnd(isWon).Forget("Ending a duel");
        await panel.Clock.GameDelay(later);
    }
}

[Asset("duelBoard", Label = "Gallery")]
internal sealed class DuelOnBoard() : DuelGallery(panel => panel.Clock.GameDelay(0.5f));

[Asset("duelBadgeWon", Label = "Gallery")]
internal sealed class DuelBadgeWon() : DuelGallery(panel => Decide(panel, isWon: true));

[Asset("duelBadgeLost", Label = "Gallery")]
internal sealed class DuelBadgeLost() : DuelGallery(panel => Decide(panel, isWon: false));

[Asset("duelRunning", Label = "Gallery")]
internal sealed class DuelRunning() : DuelGallery(panel => Open(panel, 18, 13));

[Asset("duelSearch", Label = "Gallery")]
internal sealed class DuelSearch() : DuelGallery(async panel =>
{
    await Open(panel, 0, 0);
    panel.PlayMatchmaking(["Avatar/cat", "Avatar/bear"], "Ada", "Avatar/raccoon").Forget("Looking for a rival");
    await panel.Clock.GameDelay(0.6f);
}, goesOn: true);

[Asset("duelWinning", Label = "Gallery")]
internal sealed class DuelWinning() : DuelGallery(panel => End(panel, isWon: true, later: 0.05f), goesOn: true);

/// <summary>
/// The question comes 1.7 seconds into the ending, and the page is ready 0.3 seconds after that,
/// without waiting for the question to finish.
/// </summary>
[Asset("duelWon", Label = "Gallery")]
internal sealed class DuelWon() : DuelGallery(async panel =>
{
    await End(panel, isWon: true, later: 1.7f);
    panel.AskForRest(isAfterWin: true, wins: 3, CancellationToken.None).Forget("Asking for a rest");
    await panel.Clock.GameDelay(0.3f);
});

[Asset("duelLost", Label = "Gallery")]
internal sealed class DuelLost() : DuelGallery(async panel =>
{
    await End(panel, isWon: false, later: 1.2f);
    panel.ShowLoseStreak(2, "GM", 20);
    panel.ShowShortage("8 missing");
    await panel.Clock.GameDelay(0.3f);
});

/// <summary>
/// The same loss as in duelLost, but with the question for a rest instead of the lose streak and
/// the shortage.
/// </summary>
[Asset("duelSaved", Label = "Gallery")]
internal sealed class DuelSaved() : DuelGallery(async panel =>
{
    await End(panel, isWon: false, later: 1.2f);
    panel.AskForRest(isAfterWin: false, wins: 4, CancellationToken.None).Forget("Asking for a rest");
    await panel.Clock.GameDelay(0.3f);
});

/// <summary>
/// Ready as soon as the lesson has started: no delay follows, and goesOn is set.
/// </summary>
[Asset("duelLesson", Label = "Gallery")]
internal sealed class DuelLesson() : DuelGallery(async panel =>
{
    await Open(panel, 0, 0);
    panel.PlayLesson(5, isStreak: true).Forget("Explaining duels");
}, goesOn: true);

[Asset("duelReady", Label = "Gallery")]
internal sealed class DuelReady() : DuelGallery(async panel =>
{
    await Open(panel, 0, 0);
    panel.AskForStart(600, CancellationToken.None).Forget("Asking for the start of a duel");
    await panel.Clock.GameDelay(0.3f);
});

[Asset("duelBeginning", Label = "Gallery")]
internal sealed class DuelBeginning() : DuelGallery(async panel =>
{
    await Open(panel, 0, 0);
    panel.ShrinkInto(panel.Host.Scenes.Find<DuelBadge>()!).Forget("Beginning a duel");
}, goesOn: true);
