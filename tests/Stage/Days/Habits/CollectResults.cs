using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>Opens the result of a contest when its badge has a mark, and collects the prize.</summary>
internal sealed class CollectResults : IHabit
{
    private static readonly string[] badges = ["tournamentABadge", "raceBBadge"];

    public int Place => 7;

    public string? Act(SimulatedPlayer player)
    {
        if (player.Router.popUps.OpenPopups.FirstOrDefault() is not TournamentResultPopup { SceneObject.IsActiveInScene: true } result)
            return badges.Any(player.OpenBadge) ? "a look at a result" : null;

        player.Game.RunUntil(() => result.collect.SceneObject.IsActiveInScene || !result.SceneObject.IsActiveInScene, 60f);
        player.Press(result.collect);
        return "a result";
    }
}
