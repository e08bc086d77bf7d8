using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>The controls over the dice board.</summary>
public sealed class DiceCanvas : EventCanvas
{
    private const string INFO_POPUP_ID = "diceInfoPopup", MISSIONS_POPUP_ID = "extendedProgressPopup";

    /// <summary>How much faster everything runs during auto-play.</summary>
    private const float AUTO_PLAY_SPEED = 2f;

    internal const float PALE = 0.4f;

    [SceneData] internal DiceGamePlay gamePlay = null!;
    [SceneData] internal GaeBar gaeBar = null!;
    [SceneData] internal DiceMilestonesHolder milestones = null!;
    [SceneData] internal Timer countdown = null!;
    [SceneData] internal PlayButton spinButton = null!;
    [SceneData] internal BetButton betButton = null!;
    [SceneData] internal Counter tokensCounter = null!;
    [SceneData] internal Button backButton = null!, infoButton = null!, missionInfoButton = null!;
    [SceneData] internal PrizeGranter prizeGranter = null!;

    /// <summary>Holds the prizes until the way back.</summary>
    [SceneData] internal Image basket = null!;

    /// <summary>The exit has a group of its own, because it can be pressed while the dice roll.</summary>
    [SceneData] internal CanvasGroup exit = null!;

    /// <summary>The buttons that new players can't press before their first throw.</summary>
    [SceneData] internal CanvasGroup[] laterButtons = null!;

    private bool leavesAfterThrow;

    public bool IsBusy { get; private set; }

    public override bool WantsToLeave => leavesAfterThrow;

    public float Speed => spinButton.IsAutoPlayOn ? AUTO_PLAY_SPEED : 1f;

    /// <param name="onlyDice">Unlocks only the dice, until the first throw has ended.</param>
    public void Unlock(bool onlyDice)
    {
        spinButton.isInteractable = true;
        controls.IsInteractable = exit.IsInteractable = !onlyDice;
        ShowLaterButtons(onlyDice ? PALE : 1f);
    }

    /// <summary>Locks the controls during a throw. The player can still stop auto-play, or ask to leave after the throw.</summary>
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

    /// <summary>Leaves at once, or after the running throw.</summary>
    public void GoBack()
    {
        if (!IsBusy)
        {
            OnBackClicked.Raise();
            return;
        }

        leavesAfterThrow = true;
        exit.IsInteractable = false;
        TurnAutoPlayOff();
    }

    /// <summary>The player has asked to leave after the throw, and doesn't want to any more.</summary>
    public void Stay()
    {
        leavesAfterThrow = false;
        exit.IsInteractable = true;
    }

    public void RenderBet(Bet bet, long tokens)
    {
        betButton.Render(bet);
        spinButton.isTurnAllowed = tokens >= bet.value;
    }

    /// <summary>Lets the tile's prizes fly to their counters. Ends when they have arrived.</summary>
    public Task GrantPrizes(IReadOnlyDictionary<string, long> prizes) => prizeGranter.GrantPrize(prizes, gamePlay.player.Transform);

    /// <summary>Ends when the player has closed the explanation.</summary>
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

    internal void ShowLaterButtons(float alpha)
    {
        foreach (CanvasGroup button in laterButtons)
            button.Alpha = alpha;
    }
}
