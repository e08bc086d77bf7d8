using Kestrane.Ombrix;
using Kestrane.Server;
using Kestrane.Stage;
using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Characters;

/// <summary>The animal of January: it can be won from the 14th on, for 10, 20, 30 and 40 tokens.</summary>
public sealed class AnimalChallengeShould
{
    private const string FIRST_DAY = "2026-01-14T12:30:00Z";

    [Fact]
    public void BePlayedToItsAnimal()
    {
        using PlayedBoard game = Open(FIRST_DAY);
        GiveTokens(game, 100);
        Assert.Equal("4", Tab(game).badge!.text.Text);
        CharacterPage page = OpenPage(game);
        long steps = game.Player.GetSteps();

        foreach (int price in (int[])[10, 20, 30, 40])
            Buy(game, page);

        Assert.Equal(("pig", 0L), (game.Models.Characters.OwnedCharacters[^1].id, game.Player.GetCurrency("AT")));
        Assert.Equal(steps + 25 + 50, game.Player.GetSteps());
        game.AssertEqualBooks();
        Assert.True(game.Server.Look(game.Player.GetPlayFabId(), player => OwnedCharacters.Has(player, "pig")));

        game.Click(page.selectButton);
        game.Run(2.5f);
        Assert.Equal("pig", game.Player.character);
    }

    private static PlayedBoard Open(string at, Func<HttpMessageHandler, HttpMessageHandler>? wrapTransport = null)
    {
        var game = new PlayedBoard(player => player.Level = 12, at: at, wrapTransport: wrapTransport, remember: device =>
            device.SetText("AnimalChallengeFirstSeen", ""));
        while (game.Router.popUps.OpenPopups is [var popup, ..])
        {
            game.Run(0.5f);
            game.Click(popup.close!);
            game.Run(1f);
        }

        return game;
    }

    private static void GiveTokens(PlayedBoard game, int amount)
    {
        game.Server.Change(game.Player.GetPlayFabId(), player => player.Balances["AT"] += amount);
        game.Player.AddVirtualCurrency(new Dictionary<string, long> { ["AT"] = amount });
        game.Run(0.5f);
    }

    private static MenuTab Tab(PlayedBoard game) => game.Router.menuTabs.GetTab(MenuTabConstants.CHARACTERS_TAB_NAME)!;

    private static CharacterPage OpenPage(PlayedBoard game)
    {
        game.Click(Tab(game));
        game.Run(2f);
        if (game.Router.popUps.OpenPopups is [var explanation])
        {
            game.Click(explanation.close!);
            game.Run(1f);
        }

        return game.Find<CharacterPage>();
    }

    /// <summary>Takes the prizes, if there are any.</summary>
    private static void Buy(PlayedBoard game, CharacterPage page)
    {
        game.Click(page.currentStepView.purchaseButton);
        game.RunUntil(() =>
        {
            if (game.Router.popUps.OpenPopups is [RewardClaimPopup { claim.SceneObject.IsActiveInScene: true } prize])
            {
                game.Run(0.5f);
                game.Click(prize.claim);
                game.Run(0.5f);
            }

            return !game.Managers.UiEvents.IsBlocked;
        });
        game.Run(0.5f);
    }
}
