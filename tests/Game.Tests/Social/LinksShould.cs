using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tests.Backend;

namespace Kestrane.Tests.Social;

public sealed class LinksShould
{
    private const string PRESENT = "furrowmint://reward/good-morning";

    [Theory]
    [InlineData("furrowmint://invite/12ab-CD", "invite", "12ab-CD")]
    [InlineData("Come and play!\nfurrowmint://reward/a_b/ ", "reward", "a_b")]
    [InlineData("Come!\nfurrowmint://invite/12ab?proof=0a9f", "invite", "12ab", "0a9f")]
    [InlineData("furrowmint://invite/12ab?proof=../x", null, null)]
    [InlineData("furrowmint://invite/", null, null)]
    [InlineData("furrowmint://invite/../../key", null, null)]
    [InlineData("https://example.org/invite/12ab", null, null)]
    [InlineData("furrowmint://invite/12ab and more", null, null)]
    public void BeFoundAtTheEndOfAMessage(string text, string? destination, string? token, string proof = "") =>
        Assert.Equal(destination == null ? null : new LinkAddress(destination, token!, proof), LinkAddress.Find(text));

    [Fact]
    public void OpenInTheGameThatRunsAlready()
    {
        using StartedServer server = new(HeadlessGame.Today);
        using Villager ada = new(server, "Ada");
        LeftLink.Leave(ada.Game.Host.App.DataFolder, LinkAddress.Find(PRESENT)!);
        ada.Game.Leave(5f);
        ada.See<RewardClaimPopup>();
        Assert.Null(LeftLink.Take(ada.Game.Host));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void BringThePresentOfAHomeScreensWidget(bool isWidgetBroken)
    {
        using StartedServer server = new(HeadlessGame.Today, (_, text) => text.Replace(
            "\"token\": \"good-morning\", \"destination\": \"reward\"", "\"token\": \"tapped\", \"destination\": \"widget\""));
        var widget = new Widget();
        using Villager ada = new(server, "Ada", platform: new PlatformServices { HomeWidget = widget });
        ada.Game.ExpectsErrors = widget.IsBroken = isWidgetBroken;
        widget.Tap("tapped");
        ada.Game.Click(ada.See<RewardClaimPopup>().claim);
        ada.Game.RunUntil(() => ada.Game.Player.GetSteps() == 125);
        Assert.Equal(125, server.Look(ada.Id, player => player.Balances["ST"]));
        Assert.Equal([ada.Id, "claimed"], widget.Heard);
    }

    /// <summary>
    /// The second time, the present has been taken already. A player who follows the link again is told so; one who only restarts the game
    /// isn't.
    /// </summary>
    [Fact]
    public void BringTheirPresentOnce()
    {
        using StartedServer server = new(HeadlessGame.Today);
        using Villager ada = new(server, "Ada", PRESENT);
        var present = ada.See<RewardClaimPopup>();
        ada.Game.Click(present.claim);
        ada.Game.RunUntil(() => ada.Game.Player.GetSteps() == Steps());
        Assert.Equal(125, Steps());

        ada.Close();
        ada.ComeBack(PRESENT);
        ada.Game.RunUntil(() => ada.PopUps.OpenPopups.Any(popup => popup.id == "deeplinkExpired"));
        ada.Close();
        ada.ComeBack();
        ada.Game.Run(5f);
        Assert.Empty(ada.PopUps.OpenPopups);
        Assert.Equal(125, Steps());

        long Steps() => server.Look(ada.Id, player => player.Balances["ST"]);
    }

    [Fact]
    public void KeepTheirPresentWhileTheServerRefusesToAnswer()
    {
        var network = new FaultyNetwork { RefusedPath = "/v2/rpc/GrantDeeplinkReward" };
        using var game = new PlayedBoard(wrapTransport: network.Wrap, at: "2026-01-07T19:00:00Z");
        game.CloseNews();
        game.Managers.Features.Get<DeepLinkRouter>().Route(LinkAddress.Find(PRESENT)!);
        game.RunUntil(() => game.Router.popUps.FindShown() is { id: "deeplinkExpired" });
        Assert.DoesNotContain("gone", game.Router.popUps.FindShown()!.bodyTextHolder!.textEl!.Text, StringComparison.Ordinal);

        network.RefusedPath = null;
        game.ComeBackAt("2026-01-08T19:00:00Z");
        game.CloseNews();
        game.RunUntil(() => game.Router.popUps.FindShown() is { id: "deeplinkCollectPopup" });
    }

    /// <summary>Only the answer was lost, and the bank has been read since then. The player follows the link again.</summary>
    [Fact]
    public void ShowTheirPresentOnce()
    {
        var network = new FaultyNetwork();
        using var game = new PlayedBoard(wrapTransport: network.Wrap, at: "2026-01-07T19:00:00Z", expectsErrors: true);
        game.CloseNews();
        network.FailOver("GrantDeeplinkReward", isCarriedOut: true, canSay: false);
        Follow();
        game.RunUntil(() => game.Router.popUps.FindShown() is { id: OnItsWayLayout.ID }, 60f);
        network.Mend();
        game.Run(1f);
        game.Click(game.Router.popUps.FindShown()!.actionButton!);
        game.Run(30f);

        long most = 0;
        game.Player.OnStepsChanged.Add(_ => most = Math.Max(most, game.Player.GetSteps()));
        Follow();
        game.RunUntil(() => game.Router.popUps.FindShown() is RewardClaimPopup);
        game.Run(1f);
        game.Click(((RewardClaimPopup)game.Router.popUps.FindShown()!).claim);
        game.Run(5f);
        Assert.Equal(game.ServerBank["ST"], most);

        void Follow() => game.Managers.Features.Get<DeepLinkRouter>().Route(LinkAddress.Find(PRESENT)!);
    }

    private sealed class Widget : IHomeWidget
    {
        public event Action<string>? OnTapped;
        public bool IsBroken { get; set; }
        public List<string> Heard { get; } = [];
        public void Tap(string token) => OnTapped?.Invoke(token);
        public void SetUser(string id) => Hear(id);
        public void ClaimReward() => Hear("claimed");

        private void Hear(string what)
        {
            Heard.Add(what);
            if (IsBroken)
                throw new InvalidOperationException("The widget is broken");
        }
    }
}
