using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Liveops;

public class GaeBarHandlerShould
{
    [Fact]
    public void FillFromStopToStopAndGiveWhatLiesThere()
    {
        using var game = new PlayedBar();
        (long steps, long gems) = (game.Player.GetSteps(), game.Player.virtualCurrency["GM"]);

        game.Grant(game.Bar.GrantGae(renewBar: true, 12));
        Assert.Equal(
            ["milestone 5", "end of 10 after 5", "new 20 with 2", "filled", "2 prizes"], game.Happened);
        Assert.Equal((steps + 2, gems + 3, 2, 12), (game.Player.GetSteps(), game.Player.virtualCurrency["GM"], game.Model.Score, game.Model.Total));
        game.Run(1f);
        Assert.Equal("2/20", game.View.amountCounter.text!.Text);

        // Two at once: the second comes to its turn when the first is over, and reaches the end of the mission that repeats.
        Task first = game.Bar.GrantGae(renewBar: true, 17), second = game.Bar.GrantGae(renewBar: true, 22);
        game.Run(1.5f);
        Assert.Equal(19, game.Model.Score);
        game.Grant(Task.WhenAll(first, second));
        Assert.Equal((1, 51), (game.Model.Score, game.Model.Total));

        // Beyond the mission's end nothing is shown, but it is counted.
        game.Happened.Clear();
        game.Grant(game.Bar.GrantGae(renewBar: false, 25, showGaeEffect: false, showPrizesPopup: false));
        Assert.Equal(["end of 20 after 19", "filled", "1 prizes"], game.Happened);
        Assert.Equal((0, 76), (game.Model.Score, game.Model.Total));
    }
}
