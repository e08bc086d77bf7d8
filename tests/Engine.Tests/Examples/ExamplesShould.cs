namespace Kestrane.Engine.Tests.Examples;

/// <summary>Plays whole screens, built like those of the game, with all parts of the engine together.</summary>
public class ExamplesShould : HeadlessTest
{
    [Fact]
    public void LetTheBoardBePlayed()
    {
        Task<Scene> loading = Host.Scenes.LoadAlone("Game");
        Game.RunUntil(() => loading.IsCompleted);
        Game.Run(0.5f);
        Router hud = Game.Find<Router>();
        List<string> happened = [];
        hud.buildButton.OnButtonDown.Add(() => happened.Add("down"));
        hud.buildButton.OnButtonReleased.Add(() => happened.Add("up"));

        Game.Press(hud.buildButton);
        Game.Run(0.5f);
        Assert.Equal(0.92f, hud.buildButton.Transform.LocalScale.X, 1e-4f);
        Game.Release();
        Game.Run(0.5f);
        Assert.Equal(1f, hud.buildButton.Transform.LocalScale.X, 1e-4f);
        Assert.Equal(["down", "up"], happened);
        Assert.Null(Host.Scenes.Find<DailyRewardPopup>());
    }

    [Fact]
    public void AllocateNothingWhileNothingHappens()
    {
        Task<Scene> loading = Host.Scenes.LoadAlone("Game");
        Game.RunUntil(() => loading.IsCompleted);
        Game.Open<AttackMiniGame>("attackMiniGame");
        Game.Run(3f);

        Assert.Equal(0, Allocation.Of(Host.RunFrame));
    }

    [Fact]
    public void OpenAPopupAndCloseIt()
    {
        DailyRewardPopup popup = Game.Open<DailyRewardPopup>("dailyRewardPopup");
        bool isClosed = false;
        popup.OnDeactivate += () => isClosed = true;
        popup.button.OnClick.Add(popup.OnClick.Raise);
        Game.Run(0.5f);

        Game.Click(popup.button);
        Assert.False(popup.button.SceneObject.IsActiveInScene);

        popup.dailyWeekly.tabs[6].OnUnlock.Raise();
        Game.Run(0.5f);
        Assert.Equal(Vector3.One, popup.dailyWeekly.tabs[6].localVsign.LocalScale);

        Game.Click(popup.close!);
        Game.RunUntilIdle();
        Assert.True(isClosed);
    }

    [Fact]
    public void ShowWhatAShotHasWon()
    {
        AttackMiniGame raid = Game.Open<AttackMiniGame>("attackMiniGame");
        raid.OnHit.Raise();
        Game.Run(0.5f);
        Assert.False(raid.successOkButton.SceneObject.IsActiveInScene);

        Game.Run(0.5f);
        Assert.True(raid.successOkButton.SceneObject.IsActiveInScene);
        Assert.False(raid.failOkButton.SceneObject.IsActiveInScene);
    }
}
