using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;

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
        using StartedServer server = new(TimeProvider.System);
        using Villager ada = new(server, "Ada");
        LeftLink.Leave(ada.Game.Host.App.DataFolder, LinkAddress.Find(PRESENT)!);
        ada.Game.Leave(5f);
        ada.See<RewardClaimPopup>();
        Assert.Null(LeftLink.Take(ada.Game.Host));
    }

    /// <summary>The second time it is too late, which a player who follows it again is told, and one who doesn't isn't.</summary>
    [Fact]
    public void BringTheirPresentOnce()
    {
        using StartedServer server = new(TimeProvider.System);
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
}
