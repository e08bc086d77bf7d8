using Kestrane.Ombrix;

namespace Kestrane.Tests.Turn;

public sealed class PlayButtonShould : IDisposable
{
    private readonly HeadlessGame game = new(typeof(PlayButton).Assembly);
    private readonly PlayButton button;
    private readonly List<string> heard = [];

    public PlayButtonShould()
    {
        button = game.Host.Scenes.Active.AddCanvas("Canvas").Add(new BuildButtonLayout());
        button.requiredHoldTime = 1f;
        button.isTurnAllowed = true;
        button.SetIsAutoPlayAllowed(true);
        button.OnButtonClicked += () => heard.Add("turn");
        button.OnButtonReleased.Add(() => heard.Add("released"));
        button.OnAutoPlayOn.Add(() => heard.Add("auto on"));
        button.OnAutoPlayOff.Add(() => heard.Add("auto off"));
        button.OnInactiveClick.Add(() => heard.Add("refused"));
        game.RunFrame();
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void SwitchAutoPlayOnWhenItIsHeldAndOffWithTheNextPress()
    {
        game.Press(button);
        game.Run(0.9f);
        game.Release();
        Assert.Equal(["turn", "released"], heard);

        game.Press(button);
        game.Run(1.1f);
        game.Release();
        Assert.Equal(["turn", "auto on", "released"], heard[2..]);

        game.Click(button);
        Assert.Equal(["released", "auto off"], heard[5..]);
    }

    [Fact]
    public void ShowHowFullTheEnergyIs()
    {
        button.ShowEnergy(10, 40);
        AssertFull(0.25f);

        // The player can win more energy than regenerates by itself.
        button.ShowEnergy(90, 40);
        AssertFull(1f);

        button.EnterLiteMode(15);
        AssertFull(1f);
        button.ExitLiteMode(20, 40);
        AssertFull(0.5f);

        void AssertFull(float share)
        {
            game.Run(1.5f);
            Assert.Equal(share, button.fillAnimation!.imageToFill!.FillAmount, 0.01f);
        }
    }

    [Fact]
    public void StartNoSecondTurnWhileOneRuns()
    {
        button.UpdateRoundStatus(isTurnRunning: true);
        game.Click(button);
        Assert.Equal(["released"], heard);

        button.UpdateRoundStatus(isTurnRunning: false);
        button.isTurnAllowed = false;
        game.Click(button);
        Assert.Equal(["released", "refused", "turn", "released"], heard);
    }
}
