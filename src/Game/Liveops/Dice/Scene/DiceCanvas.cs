using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>What can be pressed and read over the board of dice. It shows what it is told.</summary>
public sealed class DiceCanvas : EventCanvas
{
    private const string INFO_POPUP_ID = "diceInfoPopup", MISSIONS_POPUP_ID = "extendedProgressPopup";

    /// <summary>How much faster all goes while it goes by itself.</summary>
    private const float AUTO_PLAY_SPEED = 2f;

    private const float PALE = 0.4f;

    [SceneData] internal DiceGamePlay gamePlay = null!;
    [SceneData] internal GaeBar gaeBar = null!;
    [SceneData] internal DiceMilestonesHolder milestones = null!;
    [SceneData] internal Timer countdown = null!;
    [SceneData] internal PlayButton spinButton = null!;
    [SceneData] internal BetButton betButton = null!;
    [SceneData] internal Counter tokensCounter = null!;
    [SceneData] internal Button backButton = null!, infoButton = null!, missionInfoButton = null!;
    [SceneData] internal PrizeGranter prizeGranter = null!;

    /// <summary>What is won lies there until the way back.</summary>
    [SceneData] internal Image basket = null!;

    /// <summary>Apart from the other controls: it is pressed also while the dice roll.</summary>
    [SceneData] internal CanvasGroup exit = null!;

    /// <summary>The buttons that new players can't press before their first throw.</summary>
    [SceneData] internal CanvasGroup[] laterButtons = null!;

    /// <summary>A throw is played.</summary>
    public bool IsBusy { get; private set; }

    /// <summary>The way out was pressed during a throw, which ends first.</summary>
    public bool WantsToLeave { get; private set; }

    public float Speed => spinButton.IsAutoPlayOn ? AUTO_PLAY_SPEED : 1f;

    /// <param name="onlyDice">Nothing else until the first throw has ended.</param>
    public void Unlock(bool onlyDice)
    {
        spinButton.isInteractable = true;
        controls.IsInteractable = exit.IsInteractable = !onlyDice;
        ShowLaterButtons(onlyDice ? PALE : 1f);
    }

    /// <summary>While a throw is played only auto-play can be stopped, and the player can say that she wants to leave.</summary>
    public void SetBusy(bool isBusy)
    {
        IsBusy = isBusy;
        controls.IsInteractable = !isBusy;
        exit.IsInteractable = !WantsToLeave && (exit.IsInteractable || !isBusy);
        spinButton.UpdateRoundStatus(isBusy);
        if (!isBusy)
            ShowLaterButtons(1f);
    }

    public void TurnAutoPlayOff()
    {
        if (!spinButton.IsAutoPlayOn)
            return;

        spinButton.SetPlayMode(false);
        if (controls.IsInteractable)
            spinButton.UpdateRoundStatus(false);
    }

    public override void OnNavigation()
    {
        if (exit.IsInteractable)
            GoBack();
    }

    /// <summary>At once, or after the throw that is played.</summary>
    public void GoBack()
    {
        if (!IsBusy)
        {
            OnBackClicked.Raise();
            return;
        }

        WantsToLeave = true;
        exit.IsInteractable = false;
        TurnAutoPlayOff();
    }

    public void RenderBet(Bet bet, long tokens)
    {
        betButton.Render(bet);
        spinButton.isTurnAllowed = tokens >= bet.value;
    }

    /// <summary>What the tile holds flies to its counters. Ends when it is there.</summary>
    public Task GrantPrizes(IReadOnlyDictionary<string, long> prizes) => prizeGranter.GrantPrize(prizes, gamePlay.player.Transform);

    /// <summary>Ends when the player has closed it.</summary>
    /// <param name="images">The event's, as below.</param>
    public async Task Explain(bool isGolden, IReadOnlyList<Dictionary<string, object?>>? images)
    {
        if (await popUps.FindAsync(INFO_POPUP_ID) is not DiceEventInfoPopup popup)
            return;

        popup.Render(isGolden);
        await popup.ShowPictures(images);
        await popUps.OpenAndBlockUntilDeactivated(popup);
    }

    public async Task ShowMissions(
        IReadOnlyList<DiceMissionItemData> missions, int score, IReadOnlyDictionary<string, object?> grandPrize, int secondsLeft,
        IReadOnlyList<Dictionary<string, object?>>? images)
    {
        if (await popUps.FindAsync(MISSIONS_POPUP_ID) is not DiceMissionsPopup popup)
            return;

        await popup.Render(missions, score, grandPrize, secondsLeft);
        await popup.ShowPictures(images);
        await popUps.Open(popup);
    }

    private void ShowLaterButtons(float alpha)
    {
        foreach (CanvasGroup button in laterButtons)
            button.Alpha = alpha;
    }
}
