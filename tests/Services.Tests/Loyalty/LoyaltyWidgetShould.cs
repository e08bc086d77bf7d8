/*
 * Plays the web page inside a fake browser and follows one visit from OpenWidgetAsync until its
 * task ends. The page says WIDGET_READY and gets the login, says WIDGET_LOADED and is shown, and
 * says WIDGET_CLOSE to end the visit. The tests check the order of browser calls, the reports, and
 * how the visit ends when the page stalls, the browser fails or the caller cancels.
 */
using Brumedo.Loyalty;
using Brumedo.Loyalty.Exceptions;
using Brumedo.Loyalty.Widget;
using Newtonsoft.Json.Linq;

namespace Kestrane.Services.Tests;

/// <summary>Tests the program's page over the game, from the player's press until the player is back.</summary>
public class LoyaltyWidgetShould
{
    [Fact]
    public async Task ShowThePageOnceItIsLoggedInAndLoaded()
    {
        Membership membership = await new Membership().Begin();
        int openings = 0;
        membership.Client.WidgetOpened += () => openings++;
        FakeBrowser browser = membership.Browser;

        // Not awaited yet, because the task ends only with the visit.
        Task visit = membership.Client.OpenWidgetAsync();
        Assert.Equal(Membership.PAGE, browser.Url);
        // Text that is no message, a JSON null and an unknown action must all be ignored without
        // ending the visit.
        browser.SayRaw("hello");
        browser.SayRaw("null");
        browser.Say("SOMETHING_ELSE");
        browser.Say("WIDGET_READY");
        Assert.Equal(["navigate", "hide button"], browser.Calls);
        (object? message, string origin) = browser.Posts.Single();
        JObject login = JObject.FromObject(message!);
        // The id differs between visits, so it is read here, replaced by ID for the comparison and
        // later sought in each report of the visit.
        string visitId = (string)login["payload"]!["widgetCorrelationId"]!;
        Assert.Equal("https://widget.test:8443", origin);
        Assert.Equal("""{"action":"LOYALTY_LOGIN_METADATA","sender":"loyalty-client-sdk","payload":""" +
            """{"studioCode":"furrow","authToken":"auth-1","accessToken":"access-1","countryCode":"IS","widgetCorrelationId":"ID"}}""",
            login.ToString(Newtonsoft.Json.Formatting.None).Replace(visitId, "ID"));

        browser.Say("WIDGET_LOADED");
        // The repeated message must not show the page twice: the calls below contain a single
        // show.
        browser.Say("WIDGET_LOADED");
        // WidgetOpened is raised through the UI thread's queue, so nobody hears of it until RunAll
        // empties that queue.
        Assert.Equal(0, openings);
        membership.UiThread.RunAll(() => Assert.Equal(1, openings));
        WidgetContext.RefreshCurrentWidgetAction!();
        // The timeout for opening must no longer count once the page has loaded.
        membership.Clock.Advance(TimeSpan.FromMinutes(1));
        Assert.False(visit.IsCompleted);

        TaskCompletionSource<int> points = new();
        membership.Client.Status.RedeemPointsChanged += points.SetResult;
        // The new status is set before the page closes, since closing is what makes the client
        // fetch it.
        membership.Gateway.Status = """{"redeemPoints":20}""";
        browser.Say("WIDGET_CLOSE");
        await visit;
        Assert.Equal(20, await points.Task);
        Assert.Equal(["navigate", "hide button", "show", "reload", "close"], browser.Calls);
        // The first two reports were made before the visit.
        Assert.Equal(["widget_launch_started", "widget_ready", "widget_metadata_sent", "widget_opened", "widget_closed"],
            membership.ReportNames.Skip(2));
        Assert.All(membership.Reports.Skip(2), report => Assert.Equal(visitId, report["widget_correlation_id"]));
    }

    /// <summary>
    /// A browser failure does not end the visit by itself. Alone it runs into the timeout, followed
    /// by a closed window it is a ShowWidget failure, and after WIDGET_LOADED it no longer matters.
    /// A page that closes itself ends the visit without an error, even before it has loaded.
    /// </summary>
    [Theory]
    [InlineData("WIDGET_READY", LoyaltyOperations.WidgetOpen)]
    [InlineData("WIDGET_READY WIDGET_CLOSE", null)]
    [InlineData("FAIL WIDGET_CLOSE", null)]
    [InlineData("FAIL", LoyaltyOperations.WidgetOpen)]
    [InlineData("FAIL CLOSE", LoyaltyOperations.ShowWidget)]
    [InlineData("WIDGET_LOADED FAIL CLOSE", null)]
    [InlineData("CANCEL", "cancelled")]
    [InlineData("WIDGET_LOADED CANCEL", "cancelled")]
    public async Task EndAsThePageDoes(string course, string? operation)
    {
        Membership membership = await new Membership().Begin();
        using CancellationTokenSource end = new();
        Task visit = membership.Client.OpenWidgetAsync(end.Token);
        foreach (string step in course.Split(' '))
        {
            switch (step)
            {
                case "FAIL":
                    membership.Browser.Fail("No browser.");
                    break;
                case "CLOSE":
                    membership.Browser.Close();
                    break;
                case "CANCEL":
                    await end.CancelAsync();
                    break;
                default:
                    membership.Browser.Say(step);
                    break;
            }
        }

        // Only a visit that ends with WidgetOpen has to wait for the timeout, at least 15 seconds
        // of fake time.
        Assert.True(await membership.Run(visit) >= 15 || operation != LoyaltyOperations.WidgetOpen);
        // Run only watches for completion and does not throw, so the failure is picked up here.
        Exception? failure = await Record.ExceptionAsync(() => visit);
        Assert.Equal(operation, failure is OperationCanceledException ? "cancelled" : (failure as LoyaltyException)?.Operation);
        Assert.Equal("close", membership.Browser.Calls[^1]);
        Assert.Equal(operation == LoyaltyOperations.ShowWidget ? "InvalidOperationException: No browser." : null,
            membership.Reports[^1].GetValueOrDefault("error_message"));
    }

    /// <summary>The browser's error message quotes the script that failed, which contains the login's tokens.</summary>
    [Theory]
    [InlineData("""Could not run post({"action":"LOYALTY_LOGIN_METADATA","payload":{"authToken":"auth-1"}})""", "InvalidOperationException")]
    [InlineData("""The page "C:\club" is gone.""", "InvalidOperationException: The page 'C:/club' is gone.")]
    public async Task ReportALoginThatDidNotArriveWithoutItsTokens(string message, string report)
    {
        Membership membership = await new Membership().Begin();
        membership.Browser.PostFailure = new InvalidOperationException(message);
        _ = membership.Client.OpenWidgetAsync();
        membership.Browser.Say("WIDGET_READY");
        // The first message quotes the posted script, so only the exception's type is reported.
        // The second is kept, with its double quotes made single and its backslashes turned into
        // slashes.
        Assert.Equal(report, membership.Reports[^1]["error_message"]);
    }
}
