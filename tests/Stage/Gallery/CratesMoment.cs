/*
 * Renders nine crates one after another, each in a different state, and then waits half a second.
 * Show starts from a sample offer, lays the given details over it and renders the crate at that
 * index, so the list must already hold the crates when GetReady begins.
 */
using Kestrane.Ombrix;

namespace Kestrane.Stage;

internal sealed class CratesMoment : Component, ITakesItsTime
{
    /// <summary>
    /// Must match the calls of Show: with fewer crates the last index would be out of range, with
    /// more some would stay unrendered.
    /// </summary>
    public const int CRATES = 9;

    [SceneData] internal List<StoreTaskInOfferItem> crates = [];

    public async Task GetReady()
    {
        await Show(0, isLocked: false, ("is_big_prize", true));
        await Show(1, isLocked: false, ("usages", 1));
        await Show(2, isLocked: false, ("usages", 1), ("is_blocker", true));
        await Show(3, isLocked: true, ("is_task", true), ("task_is_locked", true));
        await Show(4, isLocked: true, ("is_task", true), ("task_score", 12L));
        await Show(5, isLocked: true, ("is_task", true), ("task_score", 30L), ("task_is_completed", true));
        await Show(6, isLocked: false, ("is_task", true), ("task_score", 12L), ("task_is_step_reached", true),
            ("task_images", SamplePictures.Only("mission_collectable_sprite", "step")));
        await Show(7, isLocked: false, ("is_task", true), ("task_score", 30L), ("task_is_completed", true), ("task_is_step_reached", true));
        await Show(8, isLocked: false, ("is_task", true), ("task_score", 30L), ("task_is_claimed", true), ("usages", 1));
        await Clock.Delay(0.5f);
    }

    private Task Show(int i, bool isLocked, params (string Key, object Value)[] details)
    {
        Dictionary<string, object?> piece = OfferSamples.Describe($"crate_{i}", price: 20, before: 0, OfferSamples.Goods(("ST", 20)));
        (piece["availability"], piece["task_description"], piece["task_score"], piece["task_goal"]) = (1, "Use 30 energy", 0L, 30L);
        // The details come after the defaults and replace them: crate 4 turns a score of 0 into
        // 12, with a goal of 30.
        foreach ((string key, object value) in details)
            piece[key] = value;
        return crates[i].Render(
            piece, offerUsages: 0, showEnterAnimation: false, isLocked, isUnlimitedOffer: false, isBlockedByChoiceGroupRival: false);
    }
}
