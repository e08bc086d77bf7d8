using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;

namespace Kestrane.Tests.Characters;

/// <summary>The player's steps on the way to an animal.</summary>
internal static class ChallengeSteps
{
    public static void GiveTokens(this StartedGame game, StartedServer server, int amount)
    {
        server.Change(game.Player.GetPlayFabId(), player => player.Balances["AT"] += amount);
        game.Player.AddVirtualCurrency(new Dictionary<string, long> { ["AT"] = amount });
        game.Run(0.5f);
    }

    /// <summary>Opens the characters' page, and closes all popups at the start and on the first visit.</summary>
    public static CharacterPage OpenCharacters(this StartedGame game)
    {
        // A popup may open a while after the last one was closed.
        game.RunUntil(() =>
        {
            game.ClosePopups();
            return !game.UiEvents().IsBlocked;
        });
        game.Click(game.Find<Router>().menuTabs.GetTab(MenuTabConstants.CHARACTERS_TAB_NAME)!);
        game.RunUntil(game.Sees<CharacterPage>);
        game.Run(2f);
        game.ClosePopups();
        return game.Find<CharacterPage>();
    }

    /// <summary>Buys a step, and takes the prizes that it brings.</summary>
    public static void BuyStep(this StartedGame game, CharacterPage page)
    {
        game.Click(page.currentStepView.purchaseButton);
        game.TakePrizes();
    }

    public static void TakePrizes(this StartedGame game)
    {
        game.RunUntil(() =>
        {
            if (game.Find<Router>().popUps.OpenPopups is [RewardClaimPopup { claim.SceneObject.IsActiveInScene: true } prize])
            {
                game.Run(0.5f);
                game.Click(prize.claim);
                game.Run(0.5f);
            }

            return !game.UiEvents().IsBlocked;
        });
        game.Run(0.5f);
    }

    private static UiEventManager UiEvents(this StartedGame game) => game.Find<GameManager>().Managers!.UiEvents;

    private static void ClosePopups(this StartedGame game)
    {
        while (game.Find<Router>().popUps.OpenPopups is [var popup, ..])
        {
            game.Run(0.5f);
            game.Click(popup.FindWayOut()!);
            game.Run(1f);
        }
    }
}
