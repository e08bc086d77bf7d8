using Kestrane.Ombrix;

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
            player.Game.RunUntil(() => popup.close!.IsInteractable || !popup.SceneObject.IsActiveInScene, 60f);
            if (!popup.SceneObject.IsActiveInScene)
                return "the prize of the missions' bar";

            Button? claim = popup.dailyMissionRows.Select(row => row.claimButton).FirstOrDefault(button => button.SceneObject.IsActiveInScene);
            player.Press(claim ?? popup.close!);
            return claim == null ? "enough of the missions" : "a mission";
        }

        if (player.Board.IsTurnInProgress || player.Router.popUps.OpenPopupsAmount > 0 || player.Router.popUps.HasEventsInStack()
            || player.Router.Find<Sticker>("dailyMissionBadge") is not { badge.IsShown: true, SceneObject.IsActiveInScene: true } badge)
            return null;

        player.Press(badge);
        player.Game.Run(1f);
        return "a look at the missions";
    }
}
