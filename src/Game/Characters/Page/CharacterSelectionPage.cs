namespace Kestrane.Ombrix;

/// <summary>The characters' tab: all faces in a row, and the page of the selected one. It contains no game rules.</summary>
public sealed class CharacterSelectionPage : MenuTabs
{
    [SceneData] internal CharacterPageUIManager characterPageUIManager = null!;
    [SceneData] internal ILayout<CharacterTab> tabTemplate = null!;
    [SceneData] internal Rect tabRow = null!;
    [SceneData] internal ScrollView tableScroller = null!;

    /// <summary>The character's name, hidden until the character is won.</summary>
    [SceneData] internal Component nameBanner = null!;
    [SceneData] internal Label nameText = null!;

    /// <summary>Shown while one of the next islands brings a new character.</summary>
    [SceneData] internal CharacterUnlockBadge unlockBadge = null!;

    /// <summary>Seconds between the choice of a character and the return to the board.</summary>
    [SceneData] internal float timeToWaitTilExitPageNoTutorial = 1f;
    [SceneData] internal float scrollToItemTime = 0.3f, delayBeforeDestroyingPage = 0.5f;
    [SceneData] internal Curve scrollToItemAnimationCurve = Curve.Linear;

    /// <summary>Raised with the character's id and the seconds until the board may be shown.</summary>
    public readonly SceneEvent<string, float> OnCharacterSelection = new();

    /// <summary>Raised with the seconds that the page needs for the animation.</summary>
    public readonly SceneEvent<float> OnPurchaseStepClicked = new();
    public readonly SceneEvent OnCharacterSwitchStart = new(), OnCharacterSwitchEnd = new(), InfoButtonPressed = new(), OnLiveopEnded = new();

    private CharacterSelectionViewModel? pageViewModel;
    private CharacterPage? currentCharacterPage;
    private int switches;
    private bool hasNextUnlock, showsGuest;

    public void Render(CharacterSelectionViewModel characterSelectionViewModel)
    {
        pageViewModel = characterSelectionViewModel;
        RenderTabs(characterSelectionViewModel);
        MenuTab first = GetTab(characterSelectionViewModel.defaultCharacterToShowId)!;
        if (first.IsSelected())
            ShowCharacterPage(first.id);
        else
            first.Select(dummyClick: true);
        tableScroller.ScrollTo(first, scrollToItemTime, scrollToItemAnimationCurve);
    }

    /// <param name="next">See <see cref="CharacterUnlockBadge"/>; null hides the badge.</param>
    public void RenderNextUnlock(IReadOnlyDictionary<string, object?>? next)
    {
        hasNextUnlock = next != null;
        if (next != null)
            unlockBadge.Render(next);
        ShowUnlockBadge();
    }

    /// <summary>The player has opened another tab of the main menu.</summary>
    public void OnExitPage()
    {
        switches++;
        RemovePage();
    }

    public new void SetInteractable(bool isInteractable)
    {
        base.SetInteractable(isInteractable);
        characterPageUIManager.SetInteractable(isInteractable);
        SetAllTabsNonInteractive(!isInteractable);
    }

    public void SetAllTabsNonInteractive(bool isNonInteractive)
    {
        foreach (MenuTab tab in tabs)
            tab.SetInteractable(!tab.IsLocked && !isNonInteractive);
    }

    public void UpdateCharacterViewModel(SelectionPageCharacterViewModel character)
    {
        pageViewModel!.charactersData[character.id] = character;
        if (GetTab(character.id) is CharacterTab tab)
            tab.Render(Describe(character));
    }

    public async Task UpdateMilestoneBarAfterPurchase(SelectionPageCharacterViewModel character)
    {
        pageViewModel!.charactersData[character.id] = character;
        if (characterPageUIManager.characterPage is { } page && page.Exists())
            await page.FillMilestoneBarToNewScore(character.characterLiveopViewModel!);
    }

    public Task UpdateChallengeAfterPurchase() =>
        currentCharacterPage.Exists() ? currentCharacterPage.UpdateChallengeAfterPurchaseStep() : Task.CompletedTask;

    /// <summary>Celebrates the new character and shows its name.</summary>
    public async Task ChallengeCompleted()
    {
        if (!currentCharacterPage.Exists())
            return;

        await currentCharacterPage.CompleteChallenge();
        nameBanner.PopIn();
    }

    public void PurchaseCompleted()
    {
        if (currentCharacterPage.Exists())
            currentCharacterPage.ProgressCompleted();
    }

    public void PurchaseFailed()
    {
        if (currentCharacterPage.Exists())
            currentCharacterPage.ProgressFailed();
    }

    /// <param name="didAdd">True when tokens were won: they count the counter up when they arrive.</param>
    public void UpdateLiveopCurrencyInCharacterPage(long animalTokensAmount, bool didAdd)
    {
        if (currentCharacterPage.Exists())
            currentCharacterPage.UpdateAnimalTokensCurrency(animalTokensAmount, updateCounterText: !didAdd);
    }

    public void OnEnteredLiveopGracePeriod()
    {
        if (currentCharacterPage.Exists())
            currentCharacterPage.EnteredGracePeriod();
    }

    public void OnAnimalLiveopEnded(CharacterSelectionViewModel characterSelectionViewModel)
    {
        OnLiveopEnded.Raise();
        Render(characterSelectionViewModel);
    }

    public void OnChallengeInfoPopupDeactivated()
    {
        if (currentCharacterPage.Exists())
            currentCharacterPage.OnInfoPopupDeactivated();
    }

    /// <summary>The counter to which won tokens fly while the challenge's page is open.</summary>
    public Counter? GetChallengeVcCounter() =>
        currentCharacterPage.Exists() && currentCharacterPage.Challenge != null ? currentCharacterPage.playerTokensCounter : null;

    protected override void _OnTabSelected(MenuTab selectedTab)
    {
        base._OnTabSelected(selectedTab);
        ShowCharacterPage(selectedTab.id);
    }

    private static CharacterTabViewModel Describe(SelectionPageCharacterViewModel character) =>
        new(character.id, character.isLocked, character.sprite, character.text, character.isSelected, character.IsGuest, character.wayToWin);

    private void RenderTabs(CharacterSelectionViewModel model)
    {
        for (int i = 0; i < model.characterCardsOrderIds.Count; i++)
        {
            if (i == tabs.Count)
                AddTab(tabRow.Add(tabTemplate));
            ((CharacterTab)tabs[i]).Render(Describe(model.charactersData[model.characterCardsOrderIds[i]]));
        }

        while (tabs.Count > model.characterCardsOrderIds.Count)
            RemoveTab(tabs[^1]);
    }

    private void ShowCharacterPage(string characterId) => RenderCharacterPage(characterId).Forget("Showing a character's page");

    /// <summary>Replaces the page by that of another character. Of several calls, the last one wins.</summary>
    private async Task RenderCharacterPage(string characterId)
    {
        int number = ++switches;
        OnCharacterSwitchStart.Raise();
        SelectionPageCharacterViewModel character = pageViewModel!.charactersData[characterId];
        if (currentCharacterPage.Exists())
            await Clock.GameDelay(delayBeforeDestroyingPage, UntilDestroyed);
        if (number != switches)
            return;

        RemovePage();
        showsGuest = character.IsGuest;
        nameBanner.SceneObject.SetActive(!showsGuest);
        ShowUnlockBadge();
        nameText.Text = character.text;
        CharacterPage page = await characterPageUIManager.InstantiateNewCharacterPage(character.pageAssetName);
        if (number != switches)
        {
            page.SceneObject.Destroy();
            return;
        }

        currentCharacterPage = page;
        Follow(page, characterId);
        await page.Render(
            new CharacterPageViewModel(character.characterLiveopViewModel, character.isSelected, pageViewModel.isTutorial, character.images),
            pageViewModel.liveopTimer);
        if (number == switches)
            OnCharacterSwitchEnd.Raise();
    }

    /// <summary>Below an animal that paws bring to light, the badge would read as if an island unlocked it.</summary>
    private void ShowUnlockBadge() => unlockBadge.SceneObject.SetActive(hasNextUnlock && !showsGuest);

    private void Follow(CharacterPage page, string characterId)
    {
        page.OnProgressClicked.Add(OnPurchaseStepClicked.Raise);
        page.OnInfoButtonPressed.Add(InfoButtonPressed.Raise);
        page.OnSelectCharacterClick.Add(() =>
        {
            characterPageUIManager.stage.place.ResetCharacterPosition(isResetNow: false);
            characterPageUIManager.character?.Select();
            OnCharacterSelection.Raise(characterId, timeToWaitTilExitPageNoTutorial);
        });
    }

    private void RemovePage()
    {
        if (currentCharacterPage.Exists())
            currentCharacterPage.SceneObject.Destroy();
        currentCharacterPage = null;
    }
}
