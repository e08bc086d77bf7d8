namespace Kestrane.Ombrix;

/// <summary>
/// The page of one character: the button that chooses it or, while it can be won, the steps of its challenge. It only shows and reports;
/// <see cref="Tarnhold.CharacterSelectionManager"/> decides.
/// </summary>
public sealed class CharacterPage : Component, IShowsPictures
{
    /// <summary>The latest challenge that was explained on a page.</summary>
    private const string BUBBLE_SEEN = "AnimalChallengePageBubble";

    /// <summary>The character's model, and the colour of the stage.</summary>
    [SceneData] internal string modelAssetName = "";
    [SceneData] internal Color cloth;

    /// <summary>The number of steps that fit beside each other in full size.</summary>
    private const float LARGE_STEPS = 6f;

    /// <summary>From left to right. Steps that the challenge doesn't need are hidden.</summary>
    [SceneData] internal List<StepItem> stepItems = [];
    [SceneData] internal Rect way = null!;
    [SceneData] internal Func<StepItem> makeStep = null!;
    [SceneData] internal CurrentStepView currentStepView = null!;
    [SceneData] internal float progressAnimationTime = 1f, afterProgressCompleteDelay = 1f;
    [SceneData] internal float afterMissionCompleteDelay = 1f, completeFinishChallengeAnimationTime = 1f;
    [SceneData] internal Counter playerTokensCounter = null!, challengeItemsCounter = null!;
    [SceneData] internal Label timerText = null!;
    [SceneData] internal MilestoneScroll progressBar = null!;
    [SceneData] internal Button selectButton = null!, infoButton = null!;

    /// <summary>
    /// The page's states: the tutorial; with and without a challenge; a challenge's last hours; a challenge that is won, or still runs.
    /// </summary>
    public readonly SceneEvent OnTutorial = new(), OnLiveopActive = new(), OnLiveopNotActive = new(), OnGracePeriod = new();
    public readonly SceneEvent OnCompletedChallenge = new(), ChallengeInProgress = new();

    /// <summary>The player owns this character, and plays with it or with another.</summary>
    public readonly SceneEvent OnAvailable = new(), OnSelectedCharacter = new(), OnNonSelectedCharacter = new();
    public readonly SceneEvent OnSelectCharacterClick = new(), OnInfoButtonPressed = new(), OnFirstTimeAfterInfoPopup = new();

    /// <summary>A purchase begins, with the duration in seconds; fails; completes a part of a step; completes a step, or the challenge.</summary>
    public readonly SceneEvent<float> OnProgressClicked = new();
    public readonly SceneEvent OnProgressFailed = new(), OnProgressCompletedBeforeDelay = new(), OnProgressCompleted = new();
    public readonly SceneEvent OnMissionCompletedBeforeDelay = new(), OnMissionCompleted = new();
    public readonly SceneEvent OnFinishedChallenge = new(), OnFinishedChallengeAnimationCompleted = new();

    private CharacterPageViewModel model = new(null, false, false, []);
    private Timer? countdown;
    private long balanceBeforePurchase;
    private bool isPurchaseInProgress;

    public CharacterLiveopViewModel? Challenge => model.CharacterLiveopViewModel;

    public override void Created()
    {
        base.Created();
        currentStepView.OnProgressClicked += ProgressClicked;
        selectButton.OnClick.Add(CharacterSelected);
        infoButton.OnClick.Add(OnInfoButtonPressed.Raise);
    }

    public override void Destroyed()
    {
        base.Destroyed();
        countdown?.OnTick -= Tick;
    }

    /// <summary>Completes when all pictures are loaded.</summary>
    public async Task Render(CharacterPageViewModel characterPageViewModel, Timer? timer)
    {
        (model, countdown) = (characterPageViewModel, timer);
        countdown?.OnTick += Tick;
        if (model.IsTutorial)
        {
            OnTutorial.Raise();
            return;
        }

        await this.ShowPictures(model.DynamicImages);
        if (Challenge is not { } challenge)
        {
            OnLiveopNotActive.Raise();
            RenderOwnedCharacter();
            return;
        }

        OnLiveopActive.Raise();
        if (countdown is { active: true })
            ShowTime();
        else
            OnGracePeriod.Raise();

        UpdateAnimalTokensCurrency(challenge.PlayerLiveopCurrency, updateCounterText: true);
        ShowStepCount();
        if (challenge.IsFinished)
        {
            OnCompletedChallenge.Raise();
            RenderOwnedCharacter();
        }
        else
            RenderRunningChallenge(challenge);
    }

    public void SetInteractable(bool isInteractable) =>
        (selectButton.IsInteractable, infoButton.IsInteractable) = (isInteractable, isInteractable);

    public void EnteredGracePeriod() => OnGracePeriod.Raise();

    public void OnInfoPopupDeactivated()
    {
        if (Challenge?.LiveopUniqueId is not { } id || Host.Preferences.GetText(BUBBLE_SEEN) == id)
            return;

        OnFirstTimeAfterInfoPopup.Raise();
        Host.Preferences.SetText(BUBBLE_SEEN, id);
    }

    /// <param name="updateCounterText">False when tokens are still flying to the counter, which then counts up by itself.</param>
    public void UpdateAnimalTokensCurrency(long currencyAmount, bool updateCounterText)
    {
        if (Challenge == null)
            return;

        if (updateCounterText)
            playerTokensCounter.SetValue(currencyAmount, 0);
        model = model with { CharacterLiveopViewModel = Challenge with { PlayerLiveopCurrency = currencyAmount } };
        if (!isPurchaseInProgress && !Challenge.IsFinished)
            currentStepView.UpdateProgressUI(CanPay(Challenge));
    }

    /// <summary>Shows the new score after a purchase. Completes when the bar has reached it.</summary>
    public async Task FillMilestoneBarToNewScore(CharacterLiveopViewModel characterLiveopViewModel)
    {
        model = model with { CharacterLiveopViewModel = characterLiveopViewModel };
        await progressBar.FillUpToScore(characterLiveopViewModel.Score);
    }

    public async Task UpdateChallengeAfterPurchaseStep()
    {
        CharacterLiveopViewModel challenge = Challenge!;
        if (challenge.CurrentSubstep == 0)
        {
            await CompleteStep(challenge);
            ShowStepCount();
        }
        else
            await CompleteSubstep(challenge);
    }

    public async Task CompleteChallenge()
    {
        OnFinishedChallenge.Raise();
        await Clock.GameDelay(completeFinishChallengeAnimationTime, UntilDestroyed);
        OnFinishedChallengeAnimationCompleted.Raise();
    }

    public void ProgressCompleted() => isPurchaseInProgress = false;

    /// <summary>Restores what the page showed before the press.</summary>
    public void ProgressFailed()
    {
        if (!isPurchaseInProgress)
            return;

        isPurchaseInProgress = false;
        UpdateAnimalTokensCurrency(balanceBeforePurchase, updateCounterText: true);
        OnProgressFailed.Raise();
    }

    private static bool CanPay(CharacterLiveopViewModel challenge) => challenge.PlayerLiveopCurrency >= challenge.CurrentPrice;

    private void ProgressClicked()
    {
        if (isPurchaseInProgress || Challenge is not { IsFinished: false } challenge || !CanPay(challenge))
            return;

        isPurchaseInProgress = true;
        balanceBeforePurchase = challenge.PlayerLiveopCurrency;
        UpdateAnimalTokensCurrency(balanceBeforePurchase - challenge.CurrentPrice, updateCounterText: true);
        stepItems[challenge.CurrentStep].OnMissionProgress.Raise();
        OnProgressClicked.Raise(progressAnimationTime);
    }

    private void CharacterSelected()
    {
        OnSelectCharacterClick.Raise();
        OnSelectedCharacter.Raise();
        model = model with { IsSelected = true };
    }

    private void RenderOwnedCharacter()
    {
        OnAvailable.Raise();
        (model.IsSelected ? OnSelectedCharacter : OnNonSelectedCharacter).Raise();
        foreach (StepItem step in stepItems)
            step.OnMissionCompletedIdle.Raise();
    }

    private void RenderRunningChallenge(CharacterLiveopViewModel challenge)
    {
        ChallengeInProgress.Raise();
        while (stepItems.Count < challenge.ChallengeSteps.Count)
            stepItems.Add(makeStep());
        way.SetScale(Math.Min(1f, LARGE_STEPS / challenge.ChallengeSteps.Count));
        for (int i = 0; i < stepItems.Count; i++)
        {
            StepItem step = stepItems[i];
            step.SceneObject.SetActive(i < challenge.ChallengeSteps.Count);
            (i < challenge.CurrentStep ? step.OnMissionCompletedIdle
                : i == challenge.CurrentStep ? step.OnMissionActive : step.OnMissionIncomplete).Raise();
        }

        RenderStep(challenge);
        int[] scores = [.. challenge.MilestonePrizes.Keys.Order()];
        progressBar.Render(
            [.. scores.Select((score, i) => new MilestoneViewModel(i, challenge.MilestonePrizes[score], score))],
            challenge.MilestonePrizes[scores[^1]], challenge.Score, countCurrentLevel: false);
    }

    private void RenderStep(CharacterLiveopViewModel challenge)
    {
        currentStepView.StandAt(stepItems[challenge.CurrentStep].PurchaseStepButtonPosition);
        currentStepView.Render(
            challenge.CurrentSubstep, challenge.CurrentTotalSubsteps, CanPay(challenge), challenge.CurrentPrice, challenge.SourceOfCurrency);
    }

    private async Task CompleteSubstep(CharacterLiveopViewModel challenge)
    {
        StepItem step = stepItems[challenge.CurrentStep];
        step.OnProgressComplete.Raise();
        OnProgressCompletedBeforeDelay.Raise();
        await Clock.GameDelay(afterProgressCompleteDelay, UntilDestroyed);
        step.OnMissionActive.Raise();
        currentStepView.CompleteProgress(challenge.CurrentSubstep - 1, challenge.CurrentPrice, CanPay(challenge));
        OnProgressCompleted.Raise();
    }

    private async Task CompleteStep(CharacterLiveopViewModel challenge)
    {
        playerTokensCounter.SetValue(challenge.PlayerLiveopCurrency, 0);
        stepItems[challenge.CurrentStep - 1].OnMissionCompleted.Raise();
        OnMissionCompletedBeforeDelay.Raise();
        await Clock.GameDelay(afterMissionCompleteDelay, UntilDestroyed);
        if (!challenge.IsFinished)
        {
            stepItems[challenge.CurrentStep].OnMissionActive.Raise();
            RenderStep(challenge);
        }

        OnMissionCompleted.Raise();
    }

    private void ShowStepCount() =>
        challengeItemsCounter.SetValue(Math.Min(Challenge!.CurrentStep + 1, Challenge.ChallengeSteps.Count), Challenge.ChallengeSteps.Count);

    private void Tick(string time) => ShowTime();
    private void ShowTime() => timerText.Text = countdown!.GetTimerInFull();
}
