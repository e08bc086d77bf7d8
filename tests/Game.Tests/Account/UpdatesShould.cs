using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Stage;

namespace Kestrane.Tests.Account;

public sealed class UpdatesShould
{
    /// <summary>The game's own version is 1.0.0.</summary>
    [Theory]
    [InlineData("1.0.0", "1.0.0", false, true)]
    [InlineData("1.1.0", "1.0.0", true, true)]
    [InlineData("1.1.0", "1.0.1", true, false)]
    public void BeOfferedByTheServerAndLeadToItsPage(string newest, string oldest, bool isAsked, bool isLetIn)
    {
        using var server = new StartedServer(HeadlessGame.Today, setContent: new()
        {
            ["title-data"] = $$"""{ "json": { "update_application": { "vrell_version": "{{newest}}", "oldest_version": "{{oldest}}" } } }"""
        });
        using (var first = new Installation(server, server.PlayerFolder))
            first.Enter();

        var browser = new WebPages();
        using var game = new Installation(server, server.PlayerFolder, new PlatformServices { Links = browser });
        game.Start(checkForNewVersion: true);
        Assert.Equal(isAsked, game.Login.popups.OpenPopups.Count > 0);
        if (isAsked)
        {
            game.Run(0.5f);
            DynamicPopup popup = game.Find<DynamicPopup>();
            game.Click(popup.confirmButton!);
            game.Run(0.5f);
            WebPages.AssertExists(Assert.Single(browser.Opened));

            popup.OnNavigation();
            game.Run(2f);
        }

        Assert.Equal(isLetIn, game.LoggingIn.IsCompleted);
    }
}
