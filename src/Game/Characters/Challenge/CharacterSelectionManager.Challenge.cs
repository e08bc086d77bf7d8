/*
 * Takes a click on the buy button through payment, prizes and the next step. OnPurchaseStepClicked
 * keeps the event and the page open around the sequence and tells the page how it ended.
 * PurchaseLiveopStep pays through AnimalChallengeManager, then sends analytics, grants a won
 * animal and passes milestones to GrantMilestonePrizes. The snapshot from before the payment
 * travels along, because the analytics need the state that the player paid from. Display work runs
 * through Show, so that a failed animation doesn't stop the grants. The view model methods
 * translate the event's data for the page.
 */
using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The animal's challenge on its page: the player buys a step, gets its prizes, and wins the animal with the last one.</summary>
public sealed partial class CharacterSelectionManager
{
    private const string ANIMAL_CHALLENGE_SOURCE_NAME = "AnimalChallenge";

    /// <param name="animationDuration">The least time that the page needs for its animation, even if the server answers sooner.</param>
    private async Task OnPurchaseStepClicked(float animationDuration)
    {
        // Neither the page nor the event may close while prizes are being given.
        using IDisposable isOpen = liveopAnimalManager.HoldOpen();
        // The hold also serves as the blocker's key, so RemoveBlocker must get the same object.
        uiEventManager.AddBlocker(isOpen);
        // Stays false when the purchase throws, so the finally block then reports a failure and
        // the page isn't left waiting. The hold is released after that, when the method is left.
        bool isBought = false;
        try
        {
            isBought = await PurchaseLiveopStep(animationDuration);
        }
        finally
        {
            uiEventManager.RemoveBlocker(isOpen);
            if (isBought)
                characterSelectionPage.PurchaseCompleted();
            else
                characterSelectionPage.PurchaseFailed();
        }
    }

    private async Task<bool> PurchaseLiveopStep(float animationDuration)
    {
        // Taken before the payment, since the completed item, level and milestone are described by
        // the progress as it was then.
        CharactersAnalyticsData before = analytics.GetCurrentAnalyticsDataSnapshot();
        Dictionary<string, long> bankWhenPaid = player.virtualCurrency;
        // Started without waiting, so that the request and the animation run side by side. If the
        // answer takes 0.3 and the animation 0.8, the player waits 0.8 and not 1.1.
        Task<PurchaseStepResult> purchase = liveopAnimalManager.PurchaseStep();
        await Task.WhenAll(purchase, host.Clock.Delay(animationDuration, router.UntilDestroyed));
        PurchaseStepResult result = await purchase;
        if (!result.IsSuccess)
            return false;

        // The step is paid from here on, even if the page can't show it.
        string animal = liveopAnimalManager.GetLiveopAnimalId()!;
        bool isFinished = liveopAnimalManager.DidFinishChallenge();
        SendChallengeProgressionEvents(result, before, isFinished);
        if (isFinished)
        {
            // The challenge already counts as finished here, which keeps the manager's
            // TakeNextAnimal from renewing it in the middle of this sequence.
            player.GrantCharacter(characters.ById(animal), FeatureSource.AnimalChallenge);
            shop.UpdateStoreItems(updateBadge: false).Forget("Updating the store after an animal was won");
        }

        // The order matters: the bar first reaches the new score, then come the prizes that this
        // score has earned, then the balances that the prizes have changed, and the next step
        // last.
        await Show("the new score", () => characterSelectionPage.UpdateMilestoneBarAfterPurchase(GetCharacterViewModel(animal)));
        await GrantMilestonePrizes(result.ClaimedMilestonePrizes!, before, isFinished);
        await Show("the balances", () => prizeManager.CheckBank(bankWhenPaid));
        await Show("the next step", characterSelectionPage.UpdateChallengeAfterPurchase);
        if (isFinished)
        {
            analytics.SendChallengeCompletedEvent();
            // The claimed prize with the highest score is reported as the grand one: of prizes at
            // 50 and 100, the one at 100. The count is checked first because MaxBy throws on an
            // empty dictionary.
            if (result.ClaimedMilestonePrizes!.Count > 0)
                analytics.SendRewardCollectedEvent(
                    "grand_reward_collected", catalog.GetValidPrize(result.ClaimedMilestonePrizes.MaxBy(prize => prize.Key).Value));
            await Show("the new character", characterSelectionPage.ChallengeCompleted);
            characterSelectionPage.UpdateCharacterViewModel(GetCharacterViewModel(animal));
        }

        return true;
    }

    /// <summary>A failure to show something is only reported: the player still gets the prizes.</summary>
    private async Task Show(string what, Func<Task> show)
    {
        try
        {
            await show();
        }
        catch (Exception failure) when (router.Exists())
        {
            // Once the router is gone, the filter lets the exception through, and the sequence
            // stops instead of going on without a page.
            host.Report($"Showing {what} of a challenge", failure);
        }
    }

    private void SendChallengeProgressionEvents(PurchaseStepResult result, CharactersAnalyticsData before, bool isFinished)
    {
        analytics.SendChallengeCompletedItemEvent("item_completed", result.PurchasePrice, before);
        // Read after the purchase, so 0 means that the part just bought was the last of its step.
        // In a step of three parts, going from 1 to 2 completes an item only, while going from 2
        // back to 0 completes the level as well.
        if (liveopAnimalManager.GetUserData().CurrentSubstep != 0)
            return;

        analytics.SendChallengeCompletedItemEvent("level_completed", result.PurchasePrice, before);
        if (!isFinished)
            analytics.SendChallengeProgressionEvents("level_started");
    }

    private async Task GrantMilestonePrizes(
        Dictionary<int, AnimalChallengePrize> claimed, CharactersAnalyticsData before, bool isFinished)
    {
        if (claimed.Count == 0)
            return;

        HandleMilestonesAnalytics(before, claimed, isFinished);
        CatalogItem[] prizes = [.. claimed.Values.Select(catalog.GetValidPrize)];
        string multipliers = liveopAnimalManager.GetEventData().VcMultiplierId;
        Dictionary<string, object?> shown =
            PrizeManager.CreatePrizesDictionary(prizes, player.GetLevel(), multipliers, setValue: true, includeGiftPrizes: false);
        // Changes only what is shown. The array that goes to GrantPrizes keeps the bundle as it
        // is.
        if (prizes.FirstOrDefault(prize => prize.IsCharacterBundle()) is { } bundle)
            AddCharacter(shown, bundle);

        // The prizes are granted after the player has closed the popup, or right away if showing
        // it failed.
        await Show("the prizes", () => liveopAnimalManager.ShowPrizes(shown));
        await prizeManager.GrantPrizes(prizes, multipliers, RewardGainSource.AnimalChallenge, source: ANIMAL_CHALLENGE_SOURCE_NAME, sourceId: "");
    }

    private void HandleMilestonesAnalytics(
        CharactersAnalyticsData before, Dictionary<int, AnimalChallengePrize> claimed, bool isFinished)
    {
        // One purchase can reach several milestones, so their numbers are counted up from the old
        // snapshot. With 2 completed and number 3 current before, the first prize is sent with 2
        // and 3, the second with 3 and 4.
        int i = 0;
        foreach (AnimalChallengePrize prize in claimed.Values)
        {
            CharactersAnalyticsData then = Count(i++);
            analytics.SendChallengeProgressionEvents("milestone_completed", then);
            analytics.SendMilestoneRewardCollectedEvent("milestone_reward_collected", catalog.GetValidPrize(prize), then);
            // A finished challenge starts no further milestone. After the last claimed prize null
            // is passed instead of a counted snapshot.
            if (!isFinished)
                analytics.SendChallengeProgressionEvents("milestone_started", i < claimed.Count ? Count(i) : null);
        }

        CharactersAnalyticsData Count(int more) => before with
        {
            TotalMilestonesCompleted = before.TotalMilestonesCompleted + more,
            CurrentMilestone = before.CurrentMilestone + more
        };
    }

    private CharacterLiveopViewModel GetChallengeViewModel()
    {
        (ChallengeEventData rules, ChallengeUserData user) = (liveopAnimalManager.GetEventData(), liveopAnimalManager.GetUserData());
        return new CharacterLiveopViewModel(
            GetChallengeStepsViewModel(rules.ChallengeSteps), GetMilestonesViewModel(rules.Milestones), user.CurrentStep, user.CurrentSubstep,
            user.Score, player.GetCurrency(AnimalChallengeManager.CURRENCY), liveopAnimalManager.SourceOfTokens,
            liveopAnimalManager.GetLiveopUniqueId());
    }

    /// <summary>
    /// Order and length are kept, so CurrentStep and CurrentSubstep index these lists as they do
    /// the event's own.
    /// </summary>
    private static List<ChallengeStepViewModel> GetChallengeStepsViewModel(List<ChallengeStep> challengeSteps) => challengeSteps.ConvertAll(
        step => new ChallengeStepViewModel(step.challenge_substeps!.ConvertAll(part => new ChallengeSubstepViewModel(part.price))));

    private Dictionary<int, Dictionary<string, object?>> GetMilestonesViewModel(Dictionary<int, AnimalChallengePrize> milestones) =>
        milestones.OrderBy(milestone => milestone.Key).ToDictionary(milestone => milestone.Key, milestone =>
        {
            CatalogItem item = catalog.GetValidPrize(milestone.Value);
            string multipliers = liveopAnimalManager.GetEventData().VcMultiplierId;
            Dictionary<string, object?> prizes = catalog.ResolvePrizesWithGift(item, multipliers, player.GetLevel());
            // Leaves the prizes alone unless the item is a character bundle whose character is
            // known.
            AddCharacter(prizes, item, isSecret: true);
            return prizes;
        });

    /// <param name="isSecret">Doesn't tell who the animal is until it is won.</param>
    private void AddCharacter(Dictionary<string, object?> prizes, CatalogItem item, bool isSecret = false)
    {
        if (item.TryGetCharacterBundle() is { Id: { } kind, ItemId: { } id } && characters.ById(id) is { } character)
        {
            // The bundle's own entry shows the animal, too: without its name, and even while it is a secret.
            prizes.Remove(kind);
            prizes.Remove(id);
            // The secret covers only an animal that the player doesn't own. One that they have
            // already is described openly.
            prizes[PrizePanels.CHARACTER] = isSecret && !character.isOwned
                ? new Dictionary<string, object?> { ["sprite"] = host.Assets.GetPicture("unknown"), ["text"] = "?" } : character.DescribeAsPrize();
        }
    }
}
