using Kestrane.Ombrix;
using Kestrane.Tarnhold;

namespace Kestrane.Stage;

/// <summary>Opens the daily missions when their badge shows a number, and claims the completed ones.</summary>
internal sealed class ClaimMissions : IHabit
{
    /// <summary>Comes before <see cref="CloseNews"/>, which would close the missions.</summary>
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

        // The prize of the missions' bar has a popup of its own, after which the missions open again.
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
