using Kestrane.Ombrix;
using Kestrane.Tarnhold;

namespace Kestrane.Stage;

internal abstract class BoardGallery(Func<GamePlayManager, Task> play, int level = 1) : CanvasLayout<BoardMoment>
{
    protected override void Build(Rect root, BoardMoment view) => (view.play, view.level) = (play, level);

    protected static async Task Build(GamePlayManager board, float seconds)
    {
        board.StartBridge(isAutoBet: true, isBuildPerfect: false, 1f);
        await board.Clock.GameDelay(seconds);
    }

    protected static async Task BuildPerfect(GamePlayManager board, SceneEvent until, float after)
    {
        board.StartBridge(isAutoBet: true, isBuildPerfect: true, 1f);
        await Happens(until);
        await board.Clock.GameDelay(after);
    }

    protected static async Task Happens(SceneEvent what)
    {
        TaskCompletionSource source = new();
        what.Add(() => source.TrySetResult());
        await source.Task;
    }
}

[Asset("boardIdle", Label = "Gallery")]
internal sealed class BoardIdle() : BoardGallery(_ => Task.CompletedTask);

[Asset("boardGrowing", Label = "Gallery")]
internal sealed class BoardGrowing() : BoardGallery(board => Build(board, 0.7f));

[Asset("boardLesson", Label = "Gallery")]
internal sealed class BoardLesson() : BoardGallery(async board =>
{
    MainTab guide = board.Host.Scenes.Find<Router>()!.buildButton.Add(new BuildGuideLayout()).At(Spot.Middle);
    guide.OnBabyStep.Raise();
    board.SetBabyStep(true);
    await board.Clock.GameDelay(1.2f);
});

[Asset("boardTipping", Label = "Gallery")]
internal sealed class BoardTipping() : BoardGallery(async board =>
{
    await Build(board, 0.8f);
    board.ReleaseBridge();
    await board.Clock.GameDelay(0.34f);
});

[Asset("boardPerfect", Label = "Gallery")]
internal sealed class BoardPerfect() : BoardGallery(async board =>
{
    TaskCompletionSource source = new();
    board.OnHitPerfect.Add(() => source.TrySetResult());
    board.StartBridge(isAutoBet: true, isBuildPerfect: true, 1f);
    await source.Task;
    await board.Clock.GameDelay(0.25f);
});

[Asset("boardSlot", Label = "Gallery")]
internal sealed class BoardSlot() : BoardGallery(async board =>
{
    TaskCompletionSource source = new();
    board.OnHitPerfect.Add(() => source.TrySetResult());
    board.StartBridge(isAutoBet: true, isBuildPerfect: true, 1f);
    await source.Task;
    await board.Clock.GameDelay(1.4f);
});

[Asset("boardWalking", Label = "Gallery")]
internal sealed class BoardWalking() : BoardGallery(board => BuildPerfect(board, board.OnSuccess, 0.45f));

[Asset("boardArriving", Label = "Gallery")]
internal sealed class BoardArriving() : BoardGallery(board => BuildPerfect(board, board.Target.OnPlayerEnter, 0.25f));

[Asset("boardFalling", Label = "Gallery")]
internal sealed class BoardFalling() : BoardGallery(async board =>
{
    await Build(board, 0.1f);
    board.ReleaseBridge();
    await Happens(board.playerController.OnFallDown);
    await board.Clock.GameDelay(0.3f);
});

[Asset("boardTooLong", Label = "Gallery")]
internal sealed class BoardTooLong() : BoardGallery(async board =>
{
    await Build(board, 1.6f);
    board.ReleaseBridge();
    await Happens(board.OnPassed);
    await board.Clock.GameDelay(0.3f);
});

[Asset("boardPath", Label = "Gallery")]
internal sealed class BoardPath() : BoardGallery(async board =>
{
    for (int i = 0; i < 5; i++)
        await BuildPerfect(board, board.OnTurnEnded, 0f);
    await board.Clock.GameDelay(1f);
});

[Asset("boardSplash", Label = "Gallery")]
internal sealed class BoardSplash() : BoardGallery(async board =>
{
    await Build(board, 0.1f);
    board.ReleaseBridge();
    await Happens(board.playerController.OnFallDown);
    await board.Clock.GameDelay(1f);
});

[Asset("boardPortrait", Label = "Gallery")]
internal sealed class BoardPortrait() : BoardGallery(async board =>
{
    foreach (VirtualCamera view in new[] { board.vcam1, board.vcam2 })
    {
        view.Targets[1] = board.playerController.Add<Transform>().Standing(0f, 1.3f, 0f);
        view.Margin = 0.5f;
    }
    await board.Clock.GameDelay(1.2f);
});

[Asset("boardNeighbour", Label = "Gallery")]
internal sealed class BoardNeighbour() : BoardGallery(async board =>
{
    PillarScript pillar = board.Target;
    pillar.StartSocial(isSteal: true, "Characters/Bear");
    await board.Clock.GameDelay(0.8f);
    await BuildPerfect(board, board.OnTurnEnded, 0f);
});
