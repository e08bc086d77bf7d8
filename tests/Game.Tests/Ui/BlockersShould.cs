using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;

namespace Kestrane.Tests.Ui;

public sealed class BlockersShould : IDisposable
{
    private readonly StartedServer server = new(HeadlessGame.Today);
    private readonly StartedGame game;
    private readonly UiEventManager blockers;
    private readonly List<bool> heard = [];

    public BlockersShould()
    {
        game = new StartedGame(server);
        game.Start();
        game.RunToBoard();
        game.RunUntil(() => game.Find<PlayButton>().isInteractable);
        blockers = game.Find<GameManager>().Managers!.UiEvents;
        blockers.OnSetInteractable += heard.Add;
    }

    private bool IsMenuOpen => game.Find<MainMenu>().menuButton.GetState() == 1;

    public void Dispose()
    {
        game.Dispose();
        server.Dispose();
    }

    [Fact]
    public void HoldTheControlsUntilTheLastOneHasGone()
    {
        game.Press(game.Find<PlayButton>());
        blockers.AddBlocker(this);
        game.Run(0.5f);
        game.Release();
        game.RunUntil(() => !game.Find<GamePlayManager>().IsTurnInProgress);
        game.Click(game.Find<MainMenu>().menuButton);
        game.Click(game.Find<TopPanel>().stars);
        game.Run(1f);
        Assert.Equal([false], heard);
        Assert.Equal((false, false), (IsMenuOpen, game.Sees<LeaderboardPopUp>()));
        Assert.False(game.Find<Router>().facebookBadge.clickButton!.IsInteractable);

        blockers.RemoveBlocker(this);
        game.Click(game.Find<MainMenu>().menuButton);
        Assert.Equal([false, true], heard);
        Assert.True(IsMenuOpen);
        Assert.True(game.Find<Router>().facebookBadge.clickButton!.IsInteractable);

        game.Run(0.5f);
        game.Click(game.Find<MainMenu>().menuButton);
        game.Run(1f);
        game.Click(game.Find<TopPanel>().stars);
        game.RunUntil(game.Sees<LeaderboardPopUp>);
    }

    /// <summary>What blocks the controls may be waiting for a press below the menu.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void LetAnOpenMenuBeClosed(bool isByBackKey)
    {
        game.Click(game.Find<MainMenu>().menuButton);
        game.Run(0.5f);
        blockers.AddBlocker(this);
        if (isByBackKey)
            game.PressBack();
        else
            game.Click(game.Find<MainMenu>().menuButton);
        game.Run(0.5f);
        Assert.False(IsMenuOpen);

        game.Click(game.Find<MainMenu>().menuButton);
        Assert.False(IsMenuOpen);
        blockers.RemoveBlocker(this);
        game.Click(game.Find<MainMenu>().menuButton);
        Assert.True(IsMenuOpen);
    }

    [Fact]
    public void EndWhenASceneCantBeEntered()
    {
        game.ExpectsErrors = true;
        game.Await(game.Find<TransitionManager>().TranslateToScene(new Nowhere()));
        Assert.True(blockers.IsBlocked);

        game.Run(3f);
        Assert.Equal([false, true], heard);
        game.PressBack();
        game.Run(0.5f);
        Assert.Equal("gameQuitPopup", Assert.Single(game.Find<Router>().popUps.OpenPopups).id);
    }

    private sealed class Nowhere : ISceneManager
    {
        public string SceneId => "Nowhere";
        public Task OnSceneEnter() => Task.CompletedTask;
    }
}
