using System.Net;
using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;
using Timer = Kestrane.Ombrix.Timer;

namespace Kestrane.Tests.Backend;

public sealed class NetworkUIManagerShould : IDisposable
{
    private readonly FaultyNetwork line = new();
    private readonly PlayedGame game;

    public NetworkUIManagerShould() => game = new PlayedGame(line.Wrap);

    public void Dispose() => game.Dispose();

    [Fact]
    public void RepeatAllCallsWhenThePlayerPressesRetry()
    {
        NetworkUIManager.Of(game.Host).Follow(game.Client);
        int losses = 0;
        game.Client.OnNetwrokConnectionUnreachable += () => losses++;
        game.Server.Stop();
        Task[] calls = [game.Client.GetServerTime(), game.Client.GetVirtualCurrency(), game.Client.GetUserInventory()];
        game.RunUntil(() => losses == 3, 60f);

        game.Click(game.Find<ConnectionLostPopup>().retry);
        game.Run(1f);
        game.Server.Start();
        game.Click(game.Find<ConnectionLostPopup>().retry);

        game.RunUntil(() => calls.All(call => call.IsCompletedSuccessfully), 5f);
        Assert.Empty(game.Host.Scenes.FindAll<ConnectionLostPopup>());
        Assert.Equal(4, losses);
    }

    /// <summary>The player is told that they play elsewhere, which "Connection lost" may not cover.</summary>
    [Fact]
    public void SayNothingMoreWhenTheLoginHasEnded()
    {
        NetworkUIManager manager = NetworkUIManager.Of(game.Host);
        manager.Follow(game.Client);
        game.ExpectsErrors = true;
        line.Answer = _ => throw new HttpRequestException("The line was cut");
        game.Client.GetVirtualCurrency().Forget("Asking in vain");
        game.RunUntil(() => manager.CoversGame, 60f);

        line.Answer = _ => FaultyNetwork.Reply(HttpStatusCode.Unauthorized, """{"code":16,"message":"Missing or invalid token"}""");
        Assert.Throws<TolvikException>(() => game.Await(game.Client.GetServerTime()));
        Assert.False(manager.CoversGame);
    }

    /// <summary>The sign of a slow server lies over the game, which goes on below it.</summary>
    [Fact]
    public void LetPressesThroughTheSignOfASlowServer()
    {
        NetworkUIManager manager = NetworkUIManager.Of(game.Host);
        manager.Follow(game.Client);
        game.Server.Stop();
        game.Client.GetServerTime().Forget("Asking in vain");
        CanvasGroup sign = manager.SceneObject.GetAllBelow<CanvasGroup>()[0];
        game.RunUntil(() => sign.Alpha == 1f, 10f);

        Assert.False(game.Host.Input.IsOverCanvas(sign.Transform.WindowPoint), "The sign takes the press.");
    }

    [Fact]
    public void TakeTheBackKeyWhileItsPopupIsOpen()
    {
        var below = new ClosedByKey();
        using var navigation = new DeviceNavigationManager(game.Host);
        navigation.Init();
        navigation.OnPushNavigateable(below);
        NetworkUIManager network = NetworkUIManager.Of(game.Host);
        game.PressBack();
        Assert.Equal(1, below.Presses);

        game.Run(1f);
        game.Await(network.ShowNetwokError());
        game.PressBack();
        Assert.Equal(1, below.Presses);
    }

    /// <summary>The canvas lies over everything else, and must not take presses while its signs are hidden.</summary>
    [Fact]
    public void TakeNoPressesWhileItsSignsAreHidden()
    {
        NetworkUIManager.Of(game.Host);
        game.Run(1f);
        Vector2 window = game.Host.App.WindowSize;
        for (float x = 0f; x < 1f; x += 0.02f)
            for (float y = 0f; y < 1f; y += 0.02f)
                Assert.False(game.Host.Input.IsOverCanvas(new Vector2(x, y) * window), $"A hidden sign takes presses at {x:0.00}, {y:0.00}.");
    }

    [Fact]
    public void HideACountdownThatNoLongerHolds()
    {
        NetworkUIManager network = NetworkUIManager.Of(game.Host);
        game.Await(network.ToggleMaintenancePopup(true));
        game.Await(network.UpdateMaintenancePopup(showTimer: true, 600, "Soon"));
        game.Run(0.5f);
        Timer countdown = game.Find<DynamicPopup>().popupTimer!;
        Assert.True(countdown.SceneObject.IsActiveInScene);

        game.Await(network.UpdateMaintenancePopup(showTimer: false, 0, "Later"));
        game.Run(2f);
        Assert.False(countdown.SceneObject.IsActiveInScene);
    }

    [Fact]
    public void SayAtOnceThatTheDiskIsFullAndGoOnWhenThereIsSpace()
    {
        NetworkUIManager.Of(game.Host).Follow(game.Client);
        string player = game.Login.playfabResult.PlayerId;
        long turns = game.Server.Look(player, session => session.Statistics["steps"]);
        game.Server.SetDiskFull(true);

        // The first turns still fit into the queue.
        Task<string> turn;
        int taken = 0;
        do
        {
            turn = game.Client.CallForText("ProcessTurn", new { transaction_id = $"{++taken}{new string('x', 200)}", bet = 1 });
            game.Run(1f);
        }
        while (turn.IsCompletedSuccessfully && taken < 200);

        game.RunUntil(() => game.Host.Scenes.FindAll<ConnectionLostPopup>().Count > 0, 3f);
        var popup = game.Find<ConnectionLostPopup>();
        Assert.Equal("No room left", popup.title.Text);
        Assert.StartsWith("There is no room left to save your islands.", popup.text.Text);

        game.Server.SetDiskFull(false);
        game.Run(0.5f);
        game.Click(popup.retry);
        game.Await(turn);
        Assert.Equal(turns + taken, game.Server.Look(player, session => session.Statistics["steps"]));
    }

    [Fact]
    public void SayThatAnswersAreLateLongBeforeAskingForARetry()
    {
        NetworkUIManager manager = NetworkUIManager.Of(game.Host);
        manager.Follow(game.Client);
        CanvasGroup sign = manager.SceneObject.GetAllBelow<CanvasGroup>()[0];
        game.Run(10f);
        game.Server.Stop();
        game.Client.GetServerTime().Forget("Asking in vain");

        game.Run(4f);
        Assert.Equal(0f, sign.Alpha);
        game.Run(2f);
        Assert.Equal(1f, sign.Alpha);

        game.RunUntil(() => game.Host.Scenes.FindAll<ConnectionLostPopup>().Count > 0, 40f);
        game.Run(1f);
        Assert.Equal(0f, sign.Alpha);
    }

    [Fact]
    public void TellHowLongMaintenanceLasts()
    {
        NetworkUIManager network = NetworkUIManager.Of(game.Host);
        game.Await(network.UpdateMaintenancePopup(true, 90, "New islands are on their way."));
        game.Await(network.ToggleMaintenancePopup(true));
        game.Run(2f);

        DynamicPopup popup = game.Find<DynamicPopup>();
        Assert.Equal("New islands are on their way.", popup.text?.Text);
        Assert.StartsWith("01:2", popup.timeText?.Text);

        // The server may take longer than announced.
        game.Run(90f);
        Assert.True(popup.SceneObject.IsActiveInScene);

        game.Await(network.ToggleMaintenancePopup(false));
        game.Run(1f);
        Assert.Empty(game.Host.Scenes.FindAll<DynamicPopup>());
    }

    private sealed class ClosedByKey : INavigateable
    {
        public int Presses { get; private set; }

        public void OnNavigation() => Presses++;
    }
}
