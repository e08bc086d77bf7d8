/*
 * Renders the characters' page from sample data, waits until the switch to the shown animal has
 * ended, and then presses a locked face or the first purchase button, if the case asks for it. A
 * purchase comes back through OnPurchaseStepClicked to Buy, which raises boughtSteps and gives the
 * page a fresh description. Describe and DescribeChallenge read boughtSteps, so this field ties
 * the steps together.
 */
using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>The characters' page after its animation. In a film, the player then buys the next steps towards an animal.</summary>
internal sealed class CharactersMoment : Component, ITakesItsTime
{
    private static readonly string[] faces = ["pig", "fox", "rabbit", "bear", "panda", "cat", "raccoon", "lion", "frog"];
    /// <summary>
    /// The running sums are 10, 30, 60 and 100; the last three are the keys of the prizes in
    /// DescribeChallenge, so change them together.
    /// </summary>
    private static readonly int[] prices = [10, 20, 30, 40];

    [SceneData] internal CharacterSelectionPage page = null!;
    [SceneData] internal MenuTabs menu = null!;
    [SceneData] internal string shown = "";

    /// <summary>The name of a locked character whose face is pressed; empty for none.</summary>
    [SceneData] internal string asked = "";

    /// <summary>The number of steps towards the animal that the player has bought; below 0 if there is no challenge.</summary>
    [SceneData] internal int boughtSteps;

    public async Task GetReady()
    {
        foreach (string tab in (string[])[MenuTabConstants.COLLECTION_TAB_NAME, MenuTabConstants.CHARACTERS_TAB_NAME])
            menu.GetTab(tab)!.StartTimerOnTabButton(Clock.Provider.GetLocalNow().DateTime.AddDays(2), onTimeEndedCallback: null);

        var ready = new TaskCompletionSource();
        // Added before Render, so that an early end of the switch isn't missed. TrySetResult lets
        // the event come more than once without an exception.
        page.OnCharacterSwitchEnd.Add(() => ready.TrySetResult());
        page.Render(new CharacterSelectionViewModel(
            faces.ToDictionary(id => id, Describe), faces, shown, null, isChallengeInProgress: boughtSteps >= 0, isTutorial: false,
            isScriptedChallenge: false));
        await ready.Task;
        page.OnPurchaseStepClicked.Add(seconds => Buy(seconds).Forget("Buying a step"));
        await Clock.GameDelay(1.6f);
        if (asked.Length > 0)
        {
            ((CharacterTab)page.GetTab(asked)!).clickButton!.Click();
            await Clock.GameDelay(0.4f);
        }

        if (boughtSteps >= 0)
            page.SceneObject.GetAllBelow<CurrentStepView>()[0].purchaseButton.Click();
    }

    private async Task Buy(float seconds)
    {
        await Clock.GameDelay(seconds);
        // Raised before Describe, which reads it. From 3 it becomes 4, the number of prices, and
        // the challenge is completed.
        boughtSteps++;
        await page.UpdateMilestoneBarAfterPurchase(Describe(shown));
        await page.UpdateChallengeAfterPurchase();
        if (boughtSteps == prices.Length)
            await page.ChallengeCompleted();
        page.PurchaseCompleted();
    }

    private SelectionPageCharacterViewModel Describe(string id) => new(
        id, "", "Pages/" + char.ToUpperInvariant(id[0]) + id[1..], [], Host.Assets.GetPicture(id),
        isLocked: id is "panda" or "cat" or "raccoon" or "lion" or "frog", char.ToUpperInvariant(id[0]) + id[1..], isSelected: id == "fox",
        id == "pig" && boughtSteps >= 0 ? DescribeChallenge() : null,
        "Joins you in 3 more islands, on island 9");

    /// <summary>
    /// Describe calls this for boughtSteps of 0 or more. With 3 steps bought, the prices add up to
    /// 60, and the number after that is 104 - 60 = 44.
    /// </summary>
    private CharacterLiveopViewModel DescribeChallenge() => new(
        [.. prices.Select(price => new ChallengeStepViewModel([new(price)]))],
        new Dictionary<int, Dictionary<string, object?>>
        {
            [30] = new() { ["ST"] = 25L },
            [60] = new() { ["GM"] = 5L },
            [100] = new() { ["Character"] = new Dictionary<string, object?> { ["sprite"] = Host.Assets.GetPicture("pig"), ["isLocked"] = true } }
        },
        boughtSteps, 0, prices.Take(boughtSteps).Sum(), 104 - prices.Take(boughtSteps).Sum(), "The harvest bar brings you paws.", "sample");
}
