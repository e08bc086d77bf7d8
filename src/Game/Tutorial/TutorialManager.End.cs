using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Ends the tutorial: grants the remaining energy, enables all tabs, and suggests what to do next.</summary>
internal sealed partial class TutorialManager
{
    private async Task GiveReward()
    {
        // The player ends with exactly this energy, even if content has given more. The end itself takes the rest.
        long missing = script.RewardSteps - player.GetSteps();
        if (missing < 0)
            router.steps.DecreaseValue(-missing, 1);
        if (missing <= 0 || await router.popUps.FindAsync(REWARD_POPUP_ID) is not RewardClaimPopup popup)
            return;

        var reward = new Dictionary<string, long> { [Currencies.STEPS] = missing };
        popup.Render(reward, dynamicImages: script.Images);
        await router.popUps.OpenAndBlockUntilDeactivated(popup);
        router.prizeGranter.FindGrantablePrize(Currencies.STEPS)?.effect?.Play(missing);
        await prizes.GrantVirtualCurrencies(reward, new PrizeOccasion(RewardGainSource.None, "tutorial"));
    }

    /// <summary>Ends the tutorial on the server first, because the server counts the player's turns from then on.</summary>
    private async Task End()
    {
        await router.popUps.WithLoader(TellServer, LOADER_GRACE_SECONDS);
        progress.Forget();
        buildGuide.Hide();
        guide.MakeWay();
        guide.BeQuiet();
        router.board.SetBabyStep(false);
        router.board.RenewTarget();
        Page.SetItemsClickable(true);
        Page.itemPopUp.closeButton.Show();
        Page.itemPopUp.IsInTutorial = false;

        foreach (MenuTab tab in router.menuTabs.tabs)
            Appear(tab);
        router.menuTabs.SetInteractable(true);
        router.topPanel.SetInteractable(true);
        router.mainMenu.Show();
        host.Scenes.Find<GameManager>()?.SendInitialAdsBids();
        OnMoment.Raise(new Moment(EventType.TutorialCompleted));
        Report("ftue_claim_reward");
        ShowWhatFor().Forget("Showing what coins are for");
    }

    /// <summary>Suggests the island, and ends at once if the player builds a bridge or opens the store or the menu instead.</summary>
    private async Task ShowWhatFor()
    {
        MenuTab board = router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!;
        MenuTab island = router.menuTabs.GetTab(MenuTabConstants.ISLAND_TAB_NAME)!;
        Say("We can build a house now!");
        guide.Suggest(island);
        await Until(() => !board.IsSelected() || router.board.IsTurnInProgress || router.mainMenu.panel.SceneObject.IsActive);
        guide.MakeWay();
        guide.BeQuiet();
        await Until(() => island.IsSelected() || router.board.IsTurnInProgress);
        if (!island.IsSelected())
            return;

        Say("Each house fills the bar up there!");
        await Until(() => !island.IsSelected() || player.island!.CompletedItems.Count() > script.CompletedIslandItems.Count);
        guide.BeQuiet();
    }

    private async Task TellServer()
    {
        while (true)
        {
            try
            {
                await player.CompleteTutorial(invites.GetInvitingPlayerData?.Id ?? "", script.RewardSteps);
                await invites.BefriendSender();
                await next.Start();
                return;
            }
            catch (Exception failure) when (failure is not OperationCanceledException)
            {
                host.Report("The end of the tutorial couldn't be saved on the server yet", failure);
                await host.Clock.Delay(SECONDS_TO_NEXT_TRY, router.UntilDestroyed);
            }
        }
    }
}
