/*
 * Fills the page of one island with seven sample buildings, a progress bar and, in some cases, the
 * button for building several at once, and then enters it. Each Building works out its state from
 * its number and the fields of the IslandMoment, so these must be set before GetReady. If
 * buildings are growing, the first of them is clicked before the last delay.
 */
using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>An island's page, a moment after it was opened.</summary>
internal sealed class IslandMoment : Component, ITakesItsTime
{
    [SceneData] internal IslandPage page = null!;
    [SceneData] internal UnlockProgress bar = null!;
    [SceneData] internal int level, standing, broken, buildAll, growing;
    [SceneData] internal bool isBoosted;

    public async Task GetReady()
    {
        page.InitializePlayerInfoUI("Mina", new IslandsInfo().GetIslandNameWithNumber(level), isLastLevel: false,
            Host.Assets.GetPicture("fox"));
        await page.Render([.. Enumerable.Range(1, 7).Select(k => new Building(this, k))], level);
        // Comes after Render, as it relies on currentIsland being set.
        foreach (IslandItem item in page.currentIsland!.Items)
            page.UpdateCoinsPos(item.Id, isAvailable: item.Number < 6, isAvailableForFix: true);

        // With 3 standing, the text begins with "4 buildings to go: "; with 7, that part is left
        // out.
        bar.words.Text = (standing < 7 ? $"{7 - standing} buildings to go: " : "") + "Collect corn, win prizes!";
        await bar.Render(7, standing, new Dictionary<string, object?> { ["ST"] = 5L });
        if (buildAll > 0)
            page.buildAllButton.Render(new BuildAllButtonModel(BuildAllState.BuildSome, buildAll, 123_400, 164_500, 24, 45));
        page.itemPopUp.Gems = 100;
        page.SetPromotionFixableItem([.. page.currentIsland!.Items.Select(item => item.Id)]);
        await page.Enter();
        await Clock.Delay(0.6f);
        // Items are indexed from 0 and buildings numbered from 1, so with 2 standing, index 2
        // means building 3, the first that grows.
        if (growing > 0)
            page.currentIsland.Items[standing].button.OnClick.Raise();
        await Clock.Delay(1f);
    }

    private sealed class Building(IslandMoment moment, int number) : IPlayerIslandItem
    {
        public string Id => $"island_{moment.level}_item_{number}";
        public string Name => "Farmhouse";
        /// <summary>
        /// Building 4 costs 49,200; while buildAll is above 0, its original price is 65,600.
        /// </summary>
        public long Price => 12_300 * number;
        public long OriginalPrice => Before(Price);
        public long RepairPrice => Price / 4;
        public long OriginalRepairPrice => Before(RepairPrice);
        public IReadOnlyDictionary<string, long> Rewards { get; } = new Dictionary<string, long> { ["XP"] = 1, ["ST"] = 5 };
        public IReadOnlyDictionary<string, long> RepairRewards { get; } = new Dictionary<string, long> { ["XP"] = 1 };

        public (string Name, string Avatar)? Attacker => ("Otto", "bear");

        public bool GetIsCompleted() => number <= moment.standing;

        /// <summary>
        /// A broken building also counts as completed, as long as broken doesn't exceed standing.
        /// </summary>
        public bool GetIsBroken() => number <= moment.broken;

        public bool BoostAvailable => true;

        public int BoostSpeed => 2;

        public bool GetIsBoosted() => IsGrowing && moment.isBoosted;

        public long GetGemPrice() => IsGrowing ? 42 : -1;

        public int GetGemFirstPrice() => 1;

        /// <summary>
        /// 0 for a completed building, 2,505 of 3,600 for a growing one, and -1 for one that is
        /// neither.
        /// </summary>
        public int GetRemainingTime() => GetIsCompleted() ? 0 : IsGrowing ? 2_505 : -1;

        public int GetBuildDuration() => IsGrowing ? 3_600 : 4;

        /// <summary>Where many buildings can be bought at once, they are cheaper, too.</summary>
        private long Before(long price) => moment.buildAll > 0 ? price * 4 / 3 : price;

        private bool IsGrowing => !GetIsCompleted() && number <= moment.standing + moment.growing;
    }
}
