/*
 * Connects the characters' tab with the player's data, the animal challenge, the title data and
 * the analytics. OnSceneLoaded finds the page and subscribes to its events and to those of the
 * managers; from then on, work starts from an event. Opening the tab builds a view model from the
 * current state and renders it, while a choice made there is stored, shown on the board and the
 * map, and followed by a return to the game tab. The flying tokens' target changes along with the
 * page. The router and the page are unset before OnSceneLoaded, so it must run first.
 */
using Kestrane.Ombrix;
using Kestrane.Tolvik;
using Character = Kestrane.Tolvik.Character;

namespace Kestrane.Tarnhold;

/// <summary>
/// Decides which characters the tab shows, and in which order; puts the chosen one on the board and on the map; and runs an animal's challenge.
/// </summary>
public sealed partial class CharacterSelectionManager(
    Player player, Characters characters, AnimalChallengeManager liveopAnimalManager, CharactersAnalyticsManager analytics, TitleData titleData,
    PrizeManager prizeManager, UiEventManager uiEventManager, Catalog catalog, ShopManager shop, GameHost host) : IFeature, IDisposable
{
    private const string ACTIVE_CHARACTERS = "active_characters", CHARACTERS_PRIORITY = "characters_priority";

    /// <summary>Characters that are more islands away aren't announced yet.</summary>
    private const int NEAR = 3;

    /// <summary>The latest challenge that was explained on entering the tab.</summary>
    private const string HAS_SEEN_CHALLENGE_KEY = "AnimalChallengeFirstSeen";

    private Router router = null!;
    private CharacterSelectionPage characterSelectionPage = null!;
    private List<string> charactersPriorityList = [], mustShowCharactersSorted = [];

    public void OnSceneLoaded(Router router)
    {
        this.router = router;
        characterSelectionPage = router.Find<CharacterSelectionPage>("charactersPage")!;
        charactersPriorityList = titleData.GetDeserializedValue<List<string>>(CHARACTERS_PRIORITY) ?? [];
        // Sorting uses charactersPriorityList, so that list must be read first. With priorities
        // [c, a], the list [a, b, c] becomes [c, a, b]: Intersect takes the order of the
        // priorities, and Union appends the rest without duplicates.
        mustShowCharactersSorted = SortByPrioritiesList(titleData.GetDeserializedValue<List<string>>(ACTIVE_CHARACTERS) ?? []);

        router.menuTabs.OnTabSwitch.Add(OnMenuTabSelected);
        characterSelectionPage.OnCharacterSelection.Add((id, time) => OnCharacterSelected(id, time).Forget("Changing the character"));
        characterSelectionPage.OnPurchaseStepClicked.Add(seconds => OnPurchaseStepClicked(seconds).Forget("Buying a step of the challenge"));
        characterSelectionPage.InfoButtonPressed.Add(liveopAnimalManager.ShowChallengeInfoPopup);
        characterSelectionPage.OnTabClicked.Add(tab => SendEvent("character_clicked", tab.id));
        characterSelectionPage.OnCharacterSwitchEnd.Add(OnCharacterPageFinishedLoading);

        liveopAnimalManager.OnAnimalLiveopStarted += AnimalLiveopStarted;
        liveopAnimalManager.OnAnimalLiveopEnded += AnimalLiveopEnded;
        liveopAnimalManager.OnEnteredLiveopGracePeriod += characterSelectionPage.OnEnteredLiveopGracePeriod;
        liveopAnimalManager.OnInfoPopupDeactivated += characterSelectionPage.OnChallengeInfoPopupDeactivated;
        characters.OnCharacterGranted += ReportCharacter;
        prizeManager.OnVcPrizesClaimed += ReportTokens;
        player.OnAnimalTokensChanged += ShowTokens;
        player.OnBankRead += ShowBank;
        uiEventManager.OnSetInteractable += SetInteractable;
        ShowFace();
        analytics.SendLoginStatusEvent();
    }

    public void Dispose()
    {
        characters.OnCharacterGranted -= ReportCharacter;
        prizeManager.OnVcPrizesClaimed -= ReportTokens;
        player.OnAnimalTokensChanged -= ShowTokens;
        player.OnBankRead -= ShowBank;
        uiEventManager.OnSetInteractable -= SetInteractable;
    }

    public bool IsOnCharactersPage() => router.menuTabs.GetTab(MenuTabConstants.CHARACTERS_TAB_NAME)!.IsSelected();

    /// <summary>Sorts by the server's list of priorities. Characters that it doesn't contain follow in their order.</summary>
    public List<string> SortByPrioritiesList(IReadOnlyList<string> list) => [.. charactersPriorityList.Intersect(list).Union(list)];

    /// <summary>The character that can be won now, the player's own, and those that are always shown.</summary>
    public List<string> GetCharactersPreviewOrder()
    {
        // Holds one id or none. As the first part of the union below, it keeps the visiting animal
        // in front even if the player owns it.
        IEnumerable<string> guest = liveopAnimalManager.GetLiveopAnimalId() is { } animal ? [animal] : [];
        List<string> own = SortByPrioritiesList([.. characters.OwnedCharacters.Select(character => character.id)]);

        // The tutorial offers only the player's own characters.
        if (player.IsInTutorial)
            return own;

        // The server may name characters that this version of the game doesn't have.
        return [.. guest.Union(own).Union(mustShowCharactersSorted).Where(id => characters.ById(id) != null)];
    }

    public CharacterSelectionViewModel GetCharacterSelectionPageViewModel()
    {
        List<string> order = GetCharactersPreviewOrder();
        // In the tutorial the order may lack the visiting animal, in which case the first id is
        // shown instead. The order must therefore contain at least one id. Its ids are unique,
        // which ToDictionary requires.
        string shown = liveopAnimalManager.GetLiveopAnimalId() ?? player.character;
        bool isInProgress = liveopAnimalManager.IsChallengeActive && !liveopAnimalManager.DidFinishChallenge();
        return new CharacterSelectionViewModel(
            order.ToDictionary(id => id, GetCharacterViewModel), order, order.Contains(shown) ? shown : order[0], liveopAnimalManager.GetTimer(),
            isInProgress, player.IsInTutorial, liveopAnimalManager.IsScriptedChallenge());
    }

    /// <summary>
    /// The id must be known to characters. For the visiting animal, the pictures come from the
    /// challenge instead of the character, and the challenge's view model is added; for others that
    /// model is null, which tells the page that there is nothing to win.
    /// </summary>
    public SelectionPageCharacterViewModel GetCharacterViewModel(string characterId)
    {
        Character character = characters.ById(characterId)!;
        bool isGuest = liveopAnimalManager.GetLiveopAnimalId() == characterId;
        return new SelectionPageCharacterViewModel(
            characterId, character.modelAssetName, character.pageAssetName,
            isGuest ? liveopAnimalManager.Images ?? [] : character.images, character.sprite, character.isLocked, character.name,
            isSelected: characterId == (player.IsInTutorial ? player.character : characters.FindPlaying(player)?.id),
            isGuest ? GetChallengeViewModel() : null, character.isLocked ? DescribeWay(characterId) : "");
    }

    /// <summary>Says how the player can get a character that they don't own.</summary>
    private string DescribeWay(string characterId)
    {
        Unlock? unlock = ReadUnlocks().unlocks.Find(known => known.unlockId == UnlockId.Character && known.characterId == characterId);
        // The difference is null without an unlock, and null matches none of the number patterns,
        // so it ends in the last case, as do zero and negative differences. For a player on level
        // 10, an unlock at 11 is the next island, one at 12 gives "in 2 more islands, on island
        // 12", and one at 14 names just the island.
        return (unlock?.level - player.GetLevel()) switch
        {
            1 => "Joins you on the next island",
            > 1 and <= NEAR and { } islands => $"Joins you in {islands} more islands, on island {unlock!.level}",
            > NEAR => $"Joins you on island {unlock!.level}",
            _ => "Win paws when it visits, and it's yours",
        };
    }

    public void ChangeCharacter(string characterId)
    {
        // Stored before ShowFace, which looks up the face through the player.
        player.SetCharacter(characterId);
        ShowFace();
        // Not awaited: the method returns while the models may still be loading.
        LoadNewGameCharacter(characters.ById(characterId)!.modelAssetName).Forget("Changing the character on the board");
    }

    /// <summary>Shows the chosen character's face on the tab.</summary>
    private void ShowFace()
    {
        // Without a playing character or a sprite, the tab keeps the picture it has.
        if (characters.FindPlaying(player)?.sprite is { } face)
            router.menuTabs.GetTab(MenuTabConstants.CHARACTERS_TAB_NAME)!.picture!.Picture = face;
    }

    /// <summary>Replaces the character on the board and on the map.</summary>
    public async Task LoadNewGameCharacter(string assetName)
    {
        // Several stands may exist, some of them hidden, so the tag picks the right one. First
        // throws if none carries it.
        CharacterManager stand = host.Scenes.FindAll<CharacterManager>(includeHidden: true)
            .First(found => found.SceneObject.Tag == "CharacterManager");
        // Both places load at the same time. The board's controller gets its character after both
        // have finished, and not at all if one of them fails.
        await Task.WhenAll(stand.SetCharacter(assetName), router.islandsMap.stage.traveller.SetCharacter(assetName));
        if (stand.GetCurrentCharacter() is { } arrived && arrived.Exists())
            router.board.playerController.SetCharacter(arrived);
    }

    /// <param name="time">Seconds that the page needs for the character's animation.</param>
    private async Task OnCharacterSelected(string characterId, float time)
    {
        SendEvent("character_selected", characterId);
        analytics.SendCharacterSelectedEvent();
        // Must be read before ChangeCharacter, or the previous character could no longer be found
        // and its face would keep the mark of the selected one.
        string? before = characters.FindPlaying(player)?.id;
        ChangeCharacter(characterId);
        foreach (string id in new[] { before, characterId }.OfType<string>())
            characterSelectionPage.UpdateCharacterViewModel(GetCharacterViewModel(id));
        // In the tutorial the player stays on the tab; the blocker and the return to the board are
        // skipped.
        if (player.IsInTutorial)
            return;

        // Neither the faces nor the tabs of the main menu accept presses meanwhile.
        uiEventManager.AddBlocker(this);
        try
        {
            await host.Clock.Delay(time, router.UntilDestroyed);
        }
        finally
        {
            // Runs even when the delay is cancelled because the router is destroyed, so the
            // blocker can't stay behind. The cancellation then also skips the switch to the game
            // tab.
            uiEventManager.RemoveBlocker(this);
        }

        router.menuTabs.GetTab(MenuTabConstants.GAME_TAB_NAME)!.Select(dummyClick: true);
    }

    private void OnMenuTabSelected(MenuTab newTab, MenuTab? oldTab)
    {
        if (newTab.id == MenuTabConstants.CHARACTERS_TAB_NAME)
        {
            RenderCharacterSelectionPage();
            analytics.SendWorldOpenEvent(OpenCharacterSelectionSource.Clicked);
        }
        else if (oldTab?.id == MenuTabConstants.CHARACTERS_TAB_NAME)
        {
            // Redirected before OnExitPage destroys the page, because the tokens' target may be a
            // counter on it.
            ChangeAnimalTokensFlyingTarget(liveopAnimalManager.Purse);
            characterSelectionPage.OnExitPage();
            analytics.SendWorldCloseEvent();
        }
    }

    private void RenderCharacterSelectionPage()
    {
        characterSelectionPage.Render(GetCharacterSelectionPageViewModel());
        characterSelectionPage.RenderNextUnlock(DescribeNextUnlock());

        // The player's first visit during a challenge begins with its explanation.
        if (!liveopAnimalManager.IsChallengeActive || host.Preferences.GetText(HAS_SEEN_CHALLENGE_KEY) == liveopAnimalManager.GetLiveopUniqueId())
            return;

        liveopAnimalManager.ShowChallengeInfoPopup();
        // Stores the id of this challenge, not a plain flag, so the next challenge with another id
        // is explained again.
        host.Preferences.SetText(HAS_SEEN_CHALLENGE_KEY, liveopAnimalManager.GetLiveopUniqueId()!);
    }

    /// <summary>The character that comes with one of the next islands; null without one, or while it is far away.</summary>
    private Dictionary<string, object?>? DescribeNextUnlock()
    {
        UnlockConfig config = ReadUnlocks();
        // Takes the lowest level above the player's whose character isn't owned. On level 10, with
        // an owned character at 11 and a new one at 12, the result is 12. Ids that characters
        // doesn't know fail the pattern too, so the lookup of the sprite below finds its
        // character.
        Unlock? next = config.unlocks.Where(unlock => unlock.unlockId == UnlockId.Character && unlock.level > player.GetLevel())
            .OrderBy(unlock => unlock.level).FirstOrDefault(unlock => characters.ById(unlock.characterId) is { isOwned: false });
        if (next == null || next.level - player.GetLevel() > NEAR || !config.unlockBarIsActive || player.IsInTutorial)
            return null;

        return new Dictionary<string, object?>
        {
            ["remain"] = next.level - player.GetLevel(),
            ["sprite"] = characters.ById(next.characterId)!.sprite,
            ["isLocked"] = true
        };
    }

    /// <summary>
    /// Without a configuration, the defaults apply: the bar is inactive and the list empty, so no
    /// badge appears and DescribeWay falls back to its last text.
    /// </summary>
    private UnlockConfig ReadUnlocks() => titleData.GetDeserializedValue<UnlockConfig>("unlock_config") ?? new UnlockConfig();

    private void OnCharacterPageFinishedLoading()
    {
        // The page loads asynchronously, so the player may have left the tab by now. The counter
        // is null when the page shows no challenge.
        if (IsOnCharactersPage() && characterSelectionPage.GetChallengeVcCounter() is { } counter)
            ChangeAnimalTokensFlyingTarget(counter);
        else
            ChangeAnimalTokensFlyingTarget(liveopAnimalManager.Purse);
    }

    private void ChangeAnimalTokensFlyingTarget(Counter counter) =>
        router.prizeGranter.FindGrantablePrize(AnimalChallengeManager.CURRENCY)?.FlyTo(counter);

    private void AnimalLiveopStarted(string liveopCharacterId)
    {
        // On another tab nothing is to be done, since opening the characters' tab renders it from
        // the current state.
        if (IsOnCharactersPage())
            RenderCharacterSelectionPage();
    }

    private void AnimalLiveopEnded()
    {
        // The page raises OnLiveopEnded before it renders the new model, so listeners can still
        // look at the challenge that has ended.
        if (IsOnCharactersPage())
            characterSelectionPage.OnAnimalLiveopEnded(GetCharacterSelectionPageViewModel());
    }

    /// <summary>
    /// The balance is read from the player and the amount is ignored. After a gain the counter's
    /// text is left for the arriving tokens to count up; otherwise it is set at once.
    /// </summary>
    private void ShowTokens(bool didAdd, long amount) =>
        characterSelectionPage.UpdateLiveopCurrencyInCharacterPage(player.GetCurrency(AnimalChallengeManager.CURRENCY), didAdd);

    /// <summary>
    /// Reading the bank isn't a gain, so no tokens fly and the text must take the balance directly.
    /// </summary>
    private void ShowBank() => ShowTokens(didAdd: false, amount: 0);

    private void SetInteractable(bool isInteractable)
    {
        if (characterSelectionPage.Exists())
            characterSelectionPage.SetInteractable(isInteractable);
    }

    private void ReportCharacter(Character character, FeatureSource source) => analytics.SendCharacterUnlockedEvent(character.id, source);

    private void ReportTokens(IReadOnlyDictionary<string, long> prizes, PrizeOccasion occasion)
    {
        // Prizes without animal tokens aren't reported here.
        if (prizes.TryGetValue(AnimalChallengeManager.CURRENCY, out long amount))
            analytics.SendTokensCollectedEvent(amount, occasion.GainSource, occasion.Source, occasion.ItemPrice);
    }

    /// <summary>
    /// An unknown id is sent with a status of false, the same as a character that isn't owned.
    /// </summary>
    private void SendEvent(string eventName, string characterId) => Send(
        "character", eventName, ("character_unlock_count", characters.AvailableCharacter()), ("character_id", characterId),
        ("character_status", characters.ById(characterId)?.isOwned == true));

    private sealed class UnlockConfig
    {
        public bool unlockBarIsActive { get; set; }
        public List<Unlock> unlocks { get; set; } = [];
    }
}
