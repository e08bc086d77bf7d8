using System.Globalization;
using Kestrane.Ombrix;
using Kestrane.Stage;

namespace Kestrane.Tests.App;

public sealed class MaintenanceShould : IDisposable
{
    private const string FILE = "configurations/maintenance_data.json";

    // The server has a copy of the content, which the tests can change.
    private readonly StartedServer server = new(HeadlessGame.Today);

    public void Dispose() => server.Dispose();

    [Fact]
    public void KeepPlayersOutAndLetThemInWhenItIsOver()
    {
        using var game = new StartedGame(server);
        string end = game.Host.Clock.Provider.GetUtcNow().AddSeconds(90.9).ToString("O", CultureInfo.InvariantCulture);
        server.Rewrite(FILE, $$"""{"is_game_down":true,"show_timer":true,"end_time":"{{end}}","text":"New islands are on their way."}""");

        game.Start();
        game.RunUntil(() => game.Host.Scenes.FindByName("maintenancePopup") != null);
        game.Run(1f);
        DynamicPopup popup = game.Host.Scenes.FindByName("maintenancePopup")!.Get<DynamicPopup>()!;
        Assert.Equal("New islands are on their way.", popup.text!.Text);
        Assert.Equal("01:29", popup.timeText!.Text);

        server.Rewrite(FILE, """{"is_game_down":true}""");
        game.Run(60f);
        Assert.Equal(MaintenanceLayout.USUAL_TEXT, popup.text.Text);

        server.Rewrite(FILE, """{"is_game_down":false,"end_time":"soon"}""");
        game.Run(50f);
        Assert.True(popup.SceneObject.IsActive);
        game.RunToBoard();
        Assert.False(popup.SceneObject.IsActive);
    }

    /// <summary>An unreadable or missing maintenance file must not lock players out.</summary>
    [Theory]
    [InlineData("")]
    [InlineData("Not a document")]
    public void LetPlayersInWithoutAnAnnouncement(string text)
    {
        server.Rewrite(FILE, text);
        using var game = new StartedGame(server);
        game.Start();
        game.RunToBoard();
    }
}
