using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Tells why no bridge begins: when more energy comes, or that a smaller bet would do.</summary>
[Follows(EventType.OutOfSteps, 1)]
public sealed class OutOfStepsPopupPredicate : PredicateRender
{
    private const string POPUP_ID = "outOfEnergyPopup";

    private readonly Player player;
    private readonly Tolvik.Game game;
    private readonly BetManager betManager;
    private readonly LiteModeManager liteModeManager;
    private readonly Router router;

    public OutOfStepsPopupPredicate(Player player, Tolvik.Game game, BetManager betManager, LiteModeManager liteModeManager, Router router)
    {
        this.player = player;
        this.game = game;
        this.betManager = betManager;
        this.liteModeManager = liteModeManager;
        this.router = router;
    }

    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) =>
        Task.FromResult(player.GetSteps() < game.bet.value ? 1 : 0);

    public override async Task<PopUp?> Render(EventType eventsType)
    {
        if (await router.popUps.FindAsync(POPUP_ID) is not OutOfEnergyPopup popup)
            return null;

        popup.playOnButton.SceneObject.SetActive(liteModeManager.CanJoinLiteMode());
        popup.WhileOpen(popup.playOnButton.OnClick, () => liteModeManager.EnterLiteMode().Forget("Playing on without energy"));
        if (player.GetSteps() == 0)
        {
            await popup.Render(null, $"{game.energyRegenerationAmount} more are on their way.", null, router.stepsTimer);
            return popup;
        }

        await popup.Render(null, $"This bet needs {game.bet.value}, and you have {player.GetSteps()} left.", "Bet less", null);
        return popup.WhileOpen(popup.OnActionButtonClicked, betManager.ChooseSmallestBet);
    }
}
