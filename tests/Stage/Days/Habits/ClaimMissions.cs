using Kestrane.Ombrix;
using Kestrane.Tarnhold;

namespace Kestrane.Stage;

/// <summary>Looks at the missions of the day when their badge has a number, claims what is done, and goes on.</summary>
internal sealed class ClaimMissions : IHabit
{
    /// <summary>Before she closes the popup as any other.</summary>
    public int Place => 5;

    public string? Act(SimulatedPlayer player)
    {
        if (player.Router.popUps.OpenPopups.FirstOrDefault() is DailyMissionPopup { SceneObject.IsActiveInScene: true } popup)
        {
            if (!popup.close!.IsInteractable)
                return Wait(player);

            Button? claim = popup.dailyMissionRows.Select(row => row.claimButton).FirstOrDefault(button => button.SceneObject.IsActiveInScene);
            player.Press(claim ?? popup.close);
            return claim == null ? "enough of the missions" : "a mission";
        }

        // The bar's prize has a popup of its own, and the missions come back after it.
        if (player.Managers.Features.Get<DailyMissionGaeManager>().IsClaiming && player.Router.popUps.OpenPopupsAmount == 0)
            return Wait(player);

        return player.OpenBadge("dailyMissionBadge") ? "a look at the missions" : null;
    }

    private static string Wait(SimulatedPlayer player)
    {
        player.Game.Run(0.5f);
        return "a prize on its way";
    }
}
