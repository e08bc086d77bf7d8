using Kestrane.Platform;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;

namespace Kestrane.Tests.Account;

public sealed class RemindersShould : IDisposable
{
    private readonly Device device = new();
    private readonly StartedServer server = new(TimeProvider.System);
    private readonly StartedGame game;

    public RemindersShould()
    {
        game = new StartedGame(server);
        game.Config.Platform = new PlatformServices { Reminders = device };
        game.Start();
        game.RunToBoard();

        // As after ten turns.
        server.Change(game.Player.GetPlayFabId(), player => server.Get<Energy>().Spend(player, 10));
        game.Player.virtualCurrency["ST"] -= 10;
        game.Find<GameManager>().Managers!.Energy.GiveEnergy(EnergyGiveType.RegeneratedEnergy);
        game.Run(1f);
    }

    public void Dispose()
    {
        game.Dispose();
        server.Dispose();
    }

    /// <summary>New players are only told of their steps.</summary>
    [Fact]
    public void ComeOnlyWhileTheGameIsAway()
    {
        var notifications = game.Find<GameManager>().Managers!.Notifications;
        notifications.PauseApplication(true);
        Assert.Equal(["All steps are back"], device.Waiting.Values);
        notifications.PauseApplication(false);
        Assert.Empty(device.Waiting);

        game.Host.Preferences.SetInt("GeneralNotification", 0);
        notifications.PauseApplication(true);
        Assert.Empty(device.Waiting);
    }

    [Fact]
    public void NotCallBackWhoHasShutThemselvesOut()
    {
        var notifications = game.Find<GameManager>().Managers!.Notifications;
        notifications.PauseApplication(true);
        notifications.UpdateInGameNotificationsOnSelfExclusion(isBanned: true);
        Assert.Empty(device.Waiting);
        notifications.PauseApplication(true);
        Assert.Empty(device.Waiting);

        notifications.UpdateInGameNotificationsOnSelfExclusion(isBanned: false);
        notifications.PauseApplication(true);
        Assert.Single(device.Waiting);
    }

    private sealed class Device : IReminders
    {
        public Dictionary<int, string> Waiting { get; } = [];
        public bool IsSupported => true;
        public void Schedule(int id, string title, string text, TimeSpan after) => Waiting[id] = title;
        public void Cancel(int id) => Waiting.Remove(id);
    }
}
