using Kestrane.Ombrix;
using Kestrane.Tarnhold;

namespace Kestrane.Stage;

/// <summary>Goes to the donkey, the chest or the toy box as soon as she can open it, and hits until nothing is left to hit with.</summary>
internal sealed class HitPinatas : IHabit
{
    public int Place => 6;

    public string? Act(SimulatedPlayer player)
    {
        if (FindScene(player) is { } there)
            return HasNews(player) ? null : Play(player, there);

        if (player.Managers.All<PinataManager>().FirstOrDefault(known => known.IsEventActive && !known.Event!.IsCompleted) is not { } open
            || !player.OpenBadge(open.LiveopsID + "Badge"))
            return null;

        if (player.Router.popUps.OpenPopups.OfType<GaePopup>().FirstOrDefault() is not { } entry)
            return "a badge without an answer";

        player.Press(entry.play);
        player.Game.RunUntil(() => FindScene(player) != null || (HasNews(player) && !entry.SceneObject.IsActiveInScene));
        return "the way to something that wants to be hit";
    }

    private static PinataCanvas? FindScene(SimulatedPlayer player) => player.Game.Host.Scenes.Find<PinataCanvas>();

    /// <summary>On top of the scene, such as that the line is lost.</summary>
    private static bool HasNews(SimulatedPlayer player) => player.Game.Host.Scenes.Find<ConnectionLostPopup>() != null
        || player.Router.popUps.OpenPopups.Any(popup => popup.SceneObject.IsActiveInScene && popup.id != "loading");

    private static string Play(SimulatedPlayer player, PinataCanvas canvas)
    {
        while (canvas.Exists() && !HasNews(player))
        {
            if (canvas.popUps.OpenPopups.FirstOrDefault(popup => popup.SceneObject.IsActiveInScene) is { } popup)
                player.Press(popup.actionButton!);
            else if (!canvas.hit.IsLocked && HeadlessGame.CanClick(canvas.hit))
                player.Game.Click(canvas.hit);
            player.Game.Run(0.15f);
        }

        return "hitting";
    }
}
