using System.Diagnostics;
using Brumedo.Ludix.Browser.Desktop;
using Jorn.Threading;
using Kestrane.Ombrix;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;
using Kestrane.Tests.Shop;

namespace Kestrane.Tests.Loyalty;

/// <summary>Opens the loyalty program's page in a real browser; skipped where none is installed.</summary>
public sealed class LoyaltyPageShould
{
    private const string PAGE = "/widget/tallowbeak/member", TROUBLE = "LoyaltyInfoPopup";

    private static readonly TimeSpan longestWait = TimeSpan.FromSeconds(180);

    public LoyaltyPageShould() => Assert.SkipWhen(InstalledBrowser.Find() == null, "No browser is installed.");

    /// <summary>Many presses, an expired login and a lost answer must still lead to a single purchase.</summary>
    [Fact]
    public void SellARewardThatArrivesOnTheBoard()
    {
        var network = new FaultyNetwork();
        using LoyaltyBoard game = new(isKnown: true, network: network);
        PageOverlay page = OpenPage(game);
        int purchases = 0;
        network.LosesAnswer = request => request.RequestUri!.AbsolutePath == $"{PAGE}/rewards/pack"
            && network.Requests.Any(sent => sent.Path == $"{PAGE}/renewal") && purchases++ == 0;

        // After 61 minutes the login has expired. The fourth tab stop is the button for cards.
        game.Sleep(3660f);
        PressKeys(game, Keys.Tab, Keys.Tab, Keys.Tab, Keys.Tab);
        WaitFor(game, () =>
        {
            PressKeys(game, Keys.Enter);
            return purchases == 2;
        });
        Assert.Equal(0, game.Points);
        game.PressBack();
        WaitFor(game, () => !page.IsOpen);

        game.WaitForPopup("deeplinkCollectPopup");
        game.AnswerNews();
        Assert.Empty(game.Server.Look(game.Player.GetPlayFabId(), game.Server.Get<LoyaltyRewards>().GetWaiting));
        Assert.Equal(0, game.Find<LoyaltyBadge>().counter!.Value);
        game.AssertEqualBooks();
    }

    /// <summary>
    /// Answers come so fast that the second click of a double click would buy again. So there is half a second between two purchases, however
    /// often the player presses, and however slow the machine is.
    /// </summary>
    [Fact]
    public void SellARewardOnceForADoubleClick()
    {
        using LoyaltyBoard game = new(isKnown: true);
        OpenPage(game);

        // The second tab stop is the button for energy, of which the player can pay five. Only the first answer is slow.
        PressKeys(game, Keys.Tab, Keys.Tab, Keys.Enter);
        WaitFor(game, () => game.Points == 400);
        long start = TimeProvider.System.GetTimestamp();
        WaitFor(game, () =>
        {
            PressKeys(game, Keys.Enter);
            return game.Points == 0;
        });
        Assert.InRange(TimeProvider.System.GetElapsedTime(start).TotalSeconds, 3 * 0.5d, longestWait.TotalSeconds);
    }

    /// <summary>A single purchase for money is enough for the next tier, and for a reward.</summary>
    [Fact]
    public void ReceiveAMemberWhoHasBoughtSomething()
    {
        using LoyaltyBoard game = new(isKnown: true);
        PlatformTime.Provider = game.Host.Clock.Provider;
        game.TakeMoney("2026-01-10T15:30:00Z");
        game.CloseNews();
        game.RunUntil(game.Sees<LoyaltyBadge>);
        Task<PurchaseEnd> purchase = game.Managers.Features.Get<ShopManager>().Buy("merchants_choice");
        game.AnswerPayment(popup => popup.pay);
        game.GoOn(() => purchase.IsCompleted);
        Assert.Equal((PurchaseEnd.Bought, 749), (game.Await(purchase), game.Points));

        // The fourth tab stop is the button for cards.
        PageOverlay page = OpenPage(game);
        PressKeys(game, Keys.Tab, Keys.Tab, Keys.Tab, Keys.Tab);
        WaitFor(game, () =>
        {
            PressKeys(game, Keys.Enter);
            return game.Points == 249;
        });
        game.PressBack();
        WaitFor(game, () => !page.IsOpen);
        game.WaitForPopup("deeplinkCollectPopup");
        game.AnswerNews();

        // The cards may complete a set, whose prize arrives after them.
        var arrivals = game.Managers.Features.Get<CardArrivals>();
        game.GoOn(() => !arrivals.IsBusy && !game.Router.popUps.HasEventsInStack());

        var badge = game.Find<LoyaltyBadge>();
        Assert.Equal((game.Host.Assets.GetPicture("medalSilver"), 249), (badge.tier.Picture, badge.counter!.Value));
        Assert.Empty(game.Server.Look(game.Player.GetPlayFabId(), game.Server.Get<LoyaltyRewards>().GetWaiting));

        game.AssertEqualBooks();
        game.RunUntil(() => game.Server.StreamedEvents.Any(reported => reported.Name == "loyalty.sdk.widget_opened"));
    }

    /// <summary>The player can go on building, and open the page again.</summary>
    [Fact]
    public void LeaveTheGameAloneWhenItsBrowserDies()
    {
        using LoyaltyBoard game = new(isKnown: true);
        PageOverlay page = OpenPage(game);
        foreach (Process browser in FindBrowsers(game.Host.App.DataFolder))
            browser.Kill();
        WaitFor(game, () => !page.IsOpen);

        game.AnswerNews();
        game.Build();
        OpenPage(game);
    }

    /// <summary>The player can try again at once, even while the gateway doesn't answer.</summary>
    [Fact]
    public void BeGivenUpWhenItHangs()
    {
        var network = new FaultyNetwork();
        using LoyaltyBoard game = new(isKnown: true, network: network);
        PlatformTime.Provider = game.Host.Clock.Provider;
        game.MeetsSilence = true;
        game.RunUntil(game.Sees<LoyaltyBadge>);
        network.Hangs = request => request.RequestUri!.AbsolutePath is var path
            && (path.EndsWith("page.js", StringComparison.Ordinal) || path.Contains("/loyalty-program/", StringComparison.Ordinal));
        for (int i = 0; i < 2; i++)
        {
            ClickBadge(game);
            game.WaitForPopup(TROUBLE);
            game.AnswerNews();
        }

        game.Build();
    }

    private static PageOverlay OpenPage(LoyaltyBoard game)
    {
        WaitFor(game, () =>
        {
            if (game.Sees<PageOverlay>())
                return game.Find<PageOverlay>() is { IsOpen: true, page.Picture: not null };

            // On a busy machine the browser may start too slowly, or the last page may still be ending, which ignores a click: the player
            // tries again.
            if (game.Router.popUps.OpenPopups.Any(popup => popup.id == TROUBLE))
                game.AnswerNews();
            if (!game.Router.popUps.OpenPopups.Any())
                ClickBadge(game);

            return false;
        });
        return game.Find<PageOverlay>();
    }

    /// <summary>Waits in real time, because the browser doesn't run on the game's clock.</summary>
    private static void WaitFor(LoyaltyBoard game, Func<bool> condition)
    {
        long start = TimeProvider.System.GetTimestamp();
        while (!condition())
        {
            Assert.True(TimeProvider.System.GetElapsedTime(start) < longestWait,
                $"The browser hasn't reacted within {longestWait.TotalSeconds} s.");
            game.Host.HoldClockFor(Task.Delay(TimeSpan.FromMilliseconds(10), TimeProvider.System));
            game.RunFrame();
        }
    }

    private static void ClickBadge(LoyaltyBoard game)
    {
        game.RunUntil(game.Sees<LoyaltyBadge>);
        game.Run(2f);
        game.Click(game.Find<LoyaltyBadge>());
    }

    private static void PressKeys(LoyaltyBoard game, params Keys[] keys)
    {
        foreach (Keys key in keys)
            game.HoldKey(key, 0.05f);
    }

    private static IEnumerable<Process> FindBrowsers(string folder) =>
        Process.GetProcesses().Where(process => ReadCommand(process).Contains(folder, StringComparison.Ordinal));

    private static string ReadCommand(Process process)
    {
        try
        {
            return File.ReadAllText($"/proc/{process.Id}/cmdline");
        }
        catch (IOException)
        {
            // The process has ended since it was listed.
            return "";
        }
    }
}
