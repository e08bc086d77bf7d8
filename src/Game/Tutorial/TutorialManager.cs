using Kestrane.Ombrix;
using Kestrane.Rules;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// Runs the tutorial: new players choose a character, build their first buildings, and learn on the board what bridges and raids are.
/// After an interruption, it continues with the next step. If a step fails, the tutorial ends, and the player gets to the board.
/// </summary>
internal sealed partial class TutorialManager : IFeature, ITellsMoments
{
    private const string REWARD_POPUP_ID = "refilledStepsTutorial";
    private const string ATTACK_POPUP_ID = "tutorialAttackPopup", STEAL_POPUP_ID = "tutorialStealPopup", UNLOCKS_POPUP_ID = "tutorialUnlocksPopup";
    private const string SHIELD = "shield";
    private const float SECONDS_TO_NEXT_TRY = 3f, LOADER_GRACE_SECONDS = 1f, SECONDS_TO_READ = 4f, SECONDS_TO_APPEAR = 0.4f, SECONDS_TO_ARRIVE = 1f;
    private const int LONGEST_BUILD_SECONDS = 15;

    /// <summary>How long a new player sees the island's name, and its distance from the lower edge.</summary>
    private const float TITLE_SECONDS = 1.2f, TITLE_HEIGHT = 530f;

    private static readonly string[] buildingWords = ["Our island! Let's build on it.", "Lovely! Now this one.", "And one more!"];

    private readonly Player player;
    private readonly Characters characters;
    private readonly CollectableManager treasures;
    private readonly PrizeManager prizes;
    private readonly LinkSenderManager invites;
    private readonly CacheManager cache;
    private readonly ValidatedTutorial next;
    private readonly GameHost host;
    private readonly Tutorial script;
    private readonly TutorialProgress progress;

    private Router router = null!;
    private Guide guide = null!;
    private MainTab buildGuide = null!;
    private MainTabEnum? shownHint;
    private bool wasAttackIntroduced;

    /// <summary>The board has stopped helping, and the player will be told when they can build again.</summary>
    private bool hasJustLearnt;

    private double lastPart;
    private int parts;

    public TutorialManager(
        Player player, Characters characters, TitleData titleData, Collectables collectables, CollectableManager treasures,
        PrizeManager prizes, LinkSenderManager invites, SocialManager raids, ValidatedTutorial next, CacheManager cache, GameHost host)
    {
        (this.player, this.characters, this.treasures, this.cache) = (player, characters, treasures, cache);
        (this.prizes, this.invites, this.next, this.host) = (prizes, invites, next, host);
        script = new Tutorial(titleData, collectables, player, raid => Prepare(raid, raids), host.Clock.Provider);
        progress = new TutorialProgress(player, host.Preferences);
    }

    public event Action<Moment>? OnMoment;

    string IFeature.InitPhase => "tutorial.init";

    public IReadOnlyList<object> Parts => [script];

    private IslandPage Page => router.islandPage;
    private bool HasIsland => script.CompletedIslandItems.All(id => player.island!.FindPlayerItem(id) != null);

    public void Init()
    {
        if (player.IsInTutorial)
            script.Init();
    }

    /// <summary>Restores the player's balances and buildings. Call it before anything is shown.</summary>
    public void Resume()
    {
        if (!player.IsInTutorial)
            return;

        progress.Resume(script.StartBalances);
        script.GoTo(progress.Step);

        // An update may have raised prices since the progress was saved, and there are no other coins before the first buildings stand.
        long price = player.island!.IslandItems
            .Where(item => script.CompletedIslandItems.Contains(item.Id) && player.island.FindPlayerItem(item.Id) == null)
            .Sum(player.island.GetPrice);
        player.virtualCurrency[Currencies.COINS] = Math.Max(player.virtualCurrency[Currencies.COINS], price);
    }

    public void OnSceneLoaded(Router router)
    {
        this.router = router;
        if (!player.IsInTutorial)
            return;

        cache.LoadToCache(script.Images);
        Page.itemPopUp.IsInTutorial = true;
        guide = router.Add(new GuideLayout());
        guide.Transform.SiblingIndex = router.popUps.Transform.SiblingIndex;
        guide.HoldBack();
        buildGuide = router.buildButton.Add(new BuildGuideLayout()).At(Spot.Middle);
        FollowBoard();

        // The first page has to be visible when the loading screen disappears.
        MenuTab first = router.menuTabs.GetTab(
            player.character == "" ? MenuTabConstants.CHARACTERS_TAB_NAME
                : HasIsland ? MenuTabConstants.GAME_TAB_NAME : MenuTabConstants.ISLAND_TAB_NAME)!;
        router.menuTabs.plate!.WithOne<CanvasGroup>().Alpha = 0f;
        foreach (MenuTab tab in router.menuTabs.tabs)
            tab.WithOne<CanvasGroup>().Alpha = 0f;
        router.menuTabs.SetInteractable(false);
        router.topPanel.SetInteractable(false);
        router.mainMenu.Hide();
        router.menuTabs.scroller!.StartingPage = router.menuTabs.tabs.IndexOf(first);
        first.Select(dummyClick: false);
    }

    /// <summary>Plays the tutorial instead of the popups that other players see at the start.</summary>
    /// <param name="reportFailure">Called if the tutorial fails, which ends it.</param>
    public void Start(Action<Exception> reportFailure) => Play(reportFailure).Forget("Running the tutorial");

    private async Task Play(Action<Exception> reportFailure)
    {
        try
        {
            lastPart = host.Clock.GameTime;
            Report("ftue_start");
            if (player.character == "")
                await ChooseCharacter();
            if (!HasIsland)
                await BuildIsland();

            if (!script.IsComplete)
            {
                await GoToBoard();
                await BuildBridges();
            }

            await GiveReward();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            reportFailure(failure);
        }

        await End();
    }

    private async Task ChooseCharacter()
    {
        var page = router.Find<CharacterSelectionPage>("charactersPage")!;
        var chosen = new TaskCompletionSource<(string Id, float Seconds)>();
        page.OnCharacterSelection.Add((id, seconds) => chosen.TrySetResult((id, seconds)));
        guide.Ask("Who builds with you?", page.tabRow);
        guide.PointAt(page, hasHand: false);
        (string id, float seconds) = await chosen.Task;

        guide.HoldBack();
        guide.BeQuiet();
        Report("character_selected", characterId: id);
        await host.Clock.Delay(seconds, router.UntilDestroyed);
        Open(MenuTabConstants.ISLAND_TAB_NAME).Select(dummyClick: true);
        Report("move_to_island_screen");
    }

    private async Task BuildIsland()
    {
        Page.itemPopUp.closeButton.Hide();
        await Until(() => Page.currentIsland != null);
        if (!player.island!.PlayerIslandItems.Any())
        {
            Page.Shout(Page.islandNameText.Text, Weight.Great, Page.Rect.Size.Y - TITLE_HEIGHT);
            await host.Clock.Delay(TITLE_SECONDS, router.UntilDestroyed);
        }

        foreach ((int i, string id) in script.CompletedIslandItems.Index())
            await Build(id, buildingWords[Math.Min(i, buildingWords.Length - 1)]);
    }

    private async Task Build(string id, string words)
    {
        if (player.island!.FindPlayerItem(id) == null)
        {
            Say(words);
            await Until(() => Page.IsInteractable && Page.FindIslandItem(id) != null);
            Page.LeadTo(id);
            guide.PointAt(Page.FindIslandItem(id)!.button);
            await Until(() => IsOffered(id));
            Report("item_selected");
            guide.PointAt(Page.itemPopUp.buyButton);

            // If the player closes the building's panel, it opens again.
            await Until(() => player.island.FindPlayerItem(id) != null, () =>
            {
                if (!IsOffered(id))
                    Offer(id);
            });

            // Saved once the building is paid, so that it stands after a restart even if the game is closed while it grows.
            progress.Save(script.CurrentStep);
            Report("item_build_clicked");
        }

        guide.HoldBack();
        guide.BeQuiet();
        if (id == script.CompletedIslandItems[^1])
            Page.SetItemsClickable(false);
        if (player.island.FindPlayerItem(id) is { RemainingBuildTime: > LONGEST_BUILD_SECONDS } slow)
            await FinishNow(slow);
        else
            await Until(() => IsIntact(id));
    }

    /// <summary>
    /// Lets the player finish a building with gems if it would take too long to wait. If the gems don't suffice, the tutorial goes on.
    /// </summary>
    private async Task FinishNow(Tolvik.PlayerIslandItem building)
    {
        if (player.GetGems() < building.finishNowMinutePrice)
            return;

        Say("Gems finish it at once!");
        guide.PointAt(Page.itemPopUp.finishButton);
        await Until(() => IsIntact(building.Id), () =>
        {
            if (Page.itemPopUp.currentSelectedItem == null)
                Page.FindIslandItem(building.Id)?.SelectItem();
        });
        guide.HoldBack();
        guide.BeQuiet();
        Report("item_finish_clicked");
    }

    private void Offer(string id)
    {
        if (Page.IsInteractable)
            Page.FindIslandItem(id)?.SelectItem();
    }

    private bool IsIntact(string id) => Page.FindIslandItem(id) is { IsIntact: true };

    private bool IsOffered(string id) => Page.itemPopUp.currentSelectedItem?.Id == id && Page.itemPopUp.buyButton.SceneObject.IsActiveInScene;

    private async Task GoToBoard()
    {
        MenuTab board = Open(MenuTabConstants.GAME_TAB_NAME);
        Appear(board);
        if (board.IsSelected())
            return;

        Say("Bridges bring coins for more!");
        guide.PointAt(board);
        await Until(board.IsSelected);
        guide.BeQuiet();
        Report("move_to_step_screen");
        if (!router.Find<UnlockProgress>("unlockBar")!.SceneObject.IsActive)
            return;

        guide.HoldBack();
        await host.Clock.Delay(SECONDS_TO_ARRIVE, router.UntilDestroyed);
        await router.popUps.OpenAndBlockUntilDeactivated(UNLOCKS_POPUP_ID);
    }

    private async Task BuildBridges()
    {
        router.board.SetBabyStep(script.IsBabySteps);
        guide.PointAt(router.buildButton, hasHand: false);
        Hint(MainTabEnum.babyStep);
        await Until(() => script.IsComplete && router.board.IsBetweenTurns);
    }

    private TutorialRaid Prepare(Raid raid, SocialManager raids)
    {
        raid.OnPlayTurn += () => Report("social_turn");
        return new TutorialRaid(raid, raids, Introduce, StepCompleted);
    }

    private async Task Introduce(Raid raid)
    {
        bool isAttack = raid.Id == OutcomeIds.ATTACK;
        guide.MakeWay();
        guide.BeQuiet();
        if (!isAttack || !wasAttackIntroduced)
            await router.popUps.OpenAndBlockUntilDeactivated(isAttack ? ATTACK_POPUP_ID : STEAL_POPUP_ID);
        wasAttackIntroduced |= isAttack;
    }

    private void StepCompleted()
    {
        if (!player.IsInTutorial)
            return;

        script.StepCompleted();
        if (script.IsComplete)
            guide.HoldBack();
        else
            guide.PointAt(router.buildButton, hasHand: false);
    }

    private MenuTab Open(string tabId)
    {
        MenuTab tab = router.menuTabs.GetTab(tabId)!;
        tab.SetInteractable(true);
        return tab;
    }

    /// <summary>Shows a tab, which is hidden until the new player needs it.</summary>
    private void Appear(MenuTab tab)
    {
        foreach (Component part in (Component[])[router.menuTabs.plate!, tab])
        {
            CanvasGroup shown = part.WithOne<CanvasGroup>();
            if (shown.Alpha < 1f)
                shown.FadeTo(1f, SECONDS_TO_APPEAR);
        }
    }

    private void Say(string words) => guide.Say(words, characters.ById(player.character)?.sprite, isOnIsland: Page.isPageShowen);

    private async Task Until(Func<bool> isDone, Action? meanwhile = null)
    {
        while (!isDone())
        {
            meanwhile?.Invoke();
            await host.Clock.NextFrame(router.UntilDestroyed);
        }
    }

    private void Report(string part, int failCount = 0, string? characterId = null)
    {
        double now = host.Clock.GameTime;
        host.Note($"Tutorial: {part}");
        Send("ftue", "ftue_part_end",
            ("ftue_ind", player.IsInTutorial), ("ftue_part", ++parts), ("ftue_part_desc", part), ("ftue_part_duration", now - lastPart),
            ("ftue_steps_retry", failCount), ("character_selected", characterId));
        lastPart = now;
    }
}
