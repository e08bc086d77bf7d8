/*
 * Act opens the challenge's tab when a step can be paid, then presses the purchase button once in
 * each call. When it can't pay any more, it selects the game's tab, which leads back to the board.
 * lastVisit allows one entry in each visit.
 */
using Kestrane.Ombrix;
using Kestrane.Tarnhold;

namespace Kestrane.Stage;

/// <summary>Pays the next steps of the animal challenge as soon as the player has enough tokens.</summary>
internal sealed class WinAnimals : IHabit
{
    private DateTimeOffset lastVisit;

    public int Place => 46;

    public string? Act(SimulatedPlayer player)
    {
        MenuTabs tabs = player.Router.menuTabs;
        MenuTab animals = tabs.GetTab(MenuTabConstants.CHARACTERS_TAB_NAME)!;
        AnimalChallengeManager challenge = player.Managers.Features.Get<AnimalChallengeManager>();
        // Computed anew in each call, for entering as well as for each payment; without an active
        // challenge and its event it is false.
        bool canPay = challenge is { IsChallengeActive: true, Event: { } run }
            && run.CalculateAvailableActions(player.Player.GetCurrency(AnimalChallengeManager.CURRENCY)) > 0;
        if (!animals.IsSelected())
        {
            // One attempt in each visit is enough, even if the server refuses it.
            if (!canPay || player.EndOfVisit == lastVisit || player.Now >= player.EndOfVisit || player.Board.IsTurnInProgress)
                return null;

            lastVisit = player.EndOfVisit;
            player.Press(animals);
            player.Game.Run(2f);
            return "a look at an animal";
        }

        Button? step = player.Game.Host.Scenes.Find<CharacterPage>()?.currentStepView.purchaseButton;
        // A missing page or button, or the end of the visit, also leads back to the board, so the
        // player doesn't stay on this tab.
        bool isPaying = canPay && player.Now < player.EndOfVisit && step.Exists() && HeadlessGame.CanClick(step);
        player.Press(isPaying ? step! : tabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!);
        player.Game.Run(1f);
        return isPaying ? "a step to an animal" : "the way back from the animals";
    }
}
