using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tests.Account;

public sealed class RemindersShould : IDisposable
{
    private readonly Device device = new();
    private readonly StartedServer server = new(HeadlessGame.Today, setContent: new()
    {
        ["title-data"] = """{ "json": { "push_notification_trigger": { "triggers": [{ "id": "AppLoad" }] } } }"""
    });
    private readonly StartedGame game;

    public RemindersShould()
    {
        game = new StartedGame(server);
        game.Config.Platform = new PlatformServices { Reminders = device };
        game.Start();
        game.RunToBoard();

        // The balances after ten turns.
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

    /// <summary>New players only get reminders about their steps.</summary>
    [Fact]
    public void ComeOnlyWhileTheGameIsAway()
    {
        var notifications = game.Find<GameManager>().Managers!.Notifications;
        notifications.PauseApplication(true);
        Assert.Equal(["Your energy is back"], device.Waiting.Values);
        notifications.PauseApplication(false);
        Assert.Empty(device.Waiting);

        game.Host.Preferences.SetInt("GeneralNotification", 0);
        notifications.PauseApplication(true);
        Assert.Empty(device.Waiting);
    }

    [Fact]
    public void NotBeSentToSelfExcludedPlayers()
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

    /// <summary>The player may have switched reminders off in the game, or blocked them on the device.</summary>
    [Theory]
    [InlineData(true, "Yes")]
    [InlineData(false, "Maybe_Later")]
    public void ComeAgainWhenThePlayerAllowsThem(bool isWanted, string answer)
    {
        Managers managers = game.Find<GameManager>().Managers!;
        var predicate = new NotificationPredicate(managers.Features.Get<NotificationPermission>());
        int Ask() => game.Await(predicate.ExecPredicate(EventType.AppLoad, null));
        Assert.Equal(0, Ask());

        managers.Notifications.Switch(isOn: false);
        device.IsAllowed = false;
        Assert.Equal(1, Ask());
        var popup = (AreYouSurePopup)game.Await(predicate.Render(EventType.AppLoad))!;
        Router router = game.Find<Router>();
        router.popUps.Open(popup).Forget("Asking");
        game.Run(1f);
        game.Click(isWanted ? popup.confirmButton : popup.cancelButton);
        game.RunUntil(() => !popup.SceneObject.IsActive);

        Assert.Equal(isWanted, managers.Notifications.IsEverythingOn);
        Assert.Equal(isWanted ? 1 : 0, device.Questions);
        Assert.Equal(answer, game.Events.Single(sent => sent["event"] == "push_notification_popup_opened")["action_taken"]);

        // While the device blocks reminders, the settings show them as off.
        router.mainMenu.panel.OnBaseButtonClick.Raise("Settings", 1);
        game.Run(1f);
        Assert.False(managers.Notifications.IsEverythingOn);
    }

    private sealed class Device : IReminders
    {
        public Dictionary<int, string> Waiting { get; } = [];
        public int Questions { get; private set; }
        public bool IsSupported => true;
        public bool IsAllowed { get; set; } = true;
        public void AskToBeAllowed() => Questions++;
        public void Schedule(int id, string title, string text, TimeSpan after) => Waiting[id] = title;
        public void Cancel(int id) => Waiting.Remove(id);
    }
}
