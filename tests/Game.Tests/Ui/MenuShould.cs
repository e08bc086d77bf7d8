using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;

namespace Kestrane.Tests.Ui;

public sealed class MenuShould : IDisposable
{
    private const float MOMENT = 0.5f;

    private readonly StartedServer server = new(TimeProvider.System);
    private readonly string folder = Directory.CreateTempSubdirectory("game-").FullName;

    public void Dispose()
    {
        server.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void KeepSettingsFromOneStartToTheNext()
    {
        string player;
        using (StartedGame first = StartGame())
        {
            player = first.Find<GameManager>().Models.Player.GetPlayFabId();
            Assert.Equal((-6f, 0f), (first.Host.Mixer.GetDecibels("Music"), first.Host.Mixer.GetDecibels("FX")));

            OpenSettings(first);
            first.Click(FindSwitch(first, "Music"));
            first.Click(FindSwitch(first, "AttackStealNotification"));
            first.RunUntilIdle();
            Assert.Equal(-80f, first.Host.Mixer.GetDecibels("Music"));
        }

        Assert.True(server.Look(player, record => record.Read<SavedSettings>("settings")!.IsSocialNotificationsOff));
        using StartedGame second = StartGame();
        Assert.Equal((-80f, 0f), (second.Host.Mixer.GetDecibels("Music"), second.Host.Mixer.GetDecibels("FX")));
        OpenSettings(second);
        Assert.Equal([0, 1, 1, 0], from id in (string[])["Music", "FX", "GeneralNotification", "AttackStealNotification"]
                                   select FindSwitch(second, id).GetState());
    }

    [Fact]
    public void TellTheServerOfAChoiceThatItHasMissed()
    {
        string player;
        using (StartedGame first = StartGame())
        {
            player = first.Find<GameManager>().Models.Player.GetPlayFabId();
            OpenSettings(first);
            first.ExpectsErrors = true;
            server.Stop();
            first.Click(FindSwitch(first, "AttackStealNotification"));
            first.Run(MOMENT);
        }

        server.Start();
        using StartedGame second = StartGame();
        Assert.True(server.Look(player, record => record.Read<SavedSettings>("settings")?.IsSocialNotificationsOff));
    }

    [Fact]
    public void GiveWayToTheBackKeyFromTheTopDown()
    {
        using StartedGame game = StartGame();
        OpenSettings(game);
        Popups popups = game.Find<Router>().popUps;
        ToggleButton menu = game.Find<MainMenu>().menuButton;

        game.PressBack();
        game.PressBack();
        game.Run(MOMENT);
        Assert.Equal((0, 1), (popups.OpenPopupsAmount, menu.GetState()));

        game.PressBack();
        game.Run(MOMENT);
        Assert.Equal((0, 0), (popups.OpenPopupsAmount, menu.GetState()));

        game.PressBack();
        game.Run(MOMENT);
        Assert.Equal("gameQuitPopup", Assert.Single(popups.OpenPopups).id);
    }

    private StartedGame StartGame()
    {
        var game = new StartedGame(server, folder);
        game.Start();
        game.RunToBoard();
        game.RunUntil(() => game.Find<PlayButton>().isInteractable);
        return game;
    }

    private sealed record SavedSettings(bool IsSocialNotificationsOff);

    private static void OpenSettings(StartedGame game)
    {
        game.Click(game.Find<MainMenu>().menuButton);
        game.Run(MOMENT);
        game.Click(game.Find<MenuPanel>().myButtons.Find(button => button.id == "Settings")!);
        game.RunUntil(() => game.Host.Scenes.Find<SettingsMenu>() != null);
        game.Run(MOMENT);
    }

    private static ToggleButton FindSwitch(StartedGame game, string id) =>
        (ToggleButton)game.Find<SettingsMenu>().myButtons.Find(button => button.id == id)!;
}
