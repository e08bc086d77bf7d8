/*
 * Fills the rocket popups with fixed data. Samples.Fill looks a method up by the view name in its
 * Sample attribute and invokes it with the view as the only argument, so each method must be
 * static and take one parameter. A view name that another sample already uses would make the
 * building of that lookup throw.
 */
using Kestrane.Ombrix;

namespace Kestrane.Stage;

internal static class RocketSamples
{
    [Sample("rocketPopup")]
    public static void Fill(GaePopup popup)
    {
        List<Dictionary<string, object?>> images =
        [
            new() { ["id"] = "points", ["image_address"] = "medal" }, new() { ["id"] = "rocket_no_cashout", ["image_address"] = "parachute" },
        ];
        // The score of 145 stands against the goal of 400, part of the way to the prize of 25,000
        // CN.
        popup.Render(145, timer: null, new EntryPopupViewModel
        {
            gaeData = new Dictionary<string, object?>
            {
                ["dynamicImages"] = images,
                ["currentMission"] = new Dictionary<string, object?> { ["goal"] = 400 },
                ["prizes"] = new Dictionary<string, object?> { ["CN"] = 25_000L },
                ["possibleRewards"] = new List<Dictionary<string, object?>>
                {
                    new()
                    {
                        // The rows go from the worst outcome to the best, with prizes of 1, 3 and
                        // 6. The first shares its id with the parachute picture.
                        ["rowsData"] = new List<Dictionary<string, object?>>
                        {
                            new() { ["id"] = "rocket_no_cashout", ["title"] = "Burst", ["prize"] = 1 },
                            new() { ["id"] = "rocket_cashout", ["title"] = "Taken", ["prize"] = 3 },
                            new() { ["id"] = "rocket_best_cashout", ["title"] = "Taken high up", ["prize"] = 6 },
                        },
                    },
                },
            },
        }).Forget("Filling a sample");
    }

    [Sample("outOfRocketsPopup")]
    public static void FillEmpty(TextPopup popup) => popup.Render("Find more rockets on pillars.");

    [Sample("updateRocketBet")]
    public static void FillBet(TextPopup popup) => popup.Render("5");

    [Sample("higherRocketBetPopup")]
    public static void FillHigherBet(TextPopup popup) => popup.Render("5");
}
