/*
 * Act looks for the scene first; once there, Play hits in a single long call until the canvas is
 * gone or a popup lies over it. Outside, the entry popup is used if it is open, or else requested
 * through the event's badge. Pressing play then runs the game until the scene or other news
 * appears.
 */
using Kestrane.Ombrix;
using Kestrane.Tarnhold;

namespace Kestrane.Stage;

/// <summary>Enters an open event with toys to be hit, and hits them until the event's currency is used up.</summary>
internal sealed class HitPinatas : IHabit
{
    /// <summary>
    /// The limit for one call of Play, which throws when it is exceeded instead of looping on.
    /// </summary>
    private static readonly TimeSpan longestVisit = TimeSpan.FromMinutes(10);

    public int Place => 6;

    public string? Act(SimulatedPlayer player)
    {
        if (FindScene(player) is { } there)
            return HasNews(player) ? null : Play(player, there);

        // On its first day the event opens its popup by itself.
        if (FindEntry(player) == null
            && (player.Managers.All<PinataManager>().FirstOrDefault(known => known.IsEventActive && !known.Event!.IsCompleted) is not { } open
                || !player.OpenBadge(open.LiveopsID + "Badge")))
            return null;
        // Searched again, because the badge may just have opened the popup.
        if (FindEntry(player) is not { } entry)
            return "a badge without an answer";

        player.Press(entry.play);
        // The entry popup counts as news itself, so news ends the wait only after the entry has
        // gone.
        player.Game.RunUntil(() => FindScene(player) != null || (HasNews(player) && !entry.SceneObject.IsActiveInScene));
        return "the way to something that wants to be hit";
    }

    /// <summary>
    /// Recognises the popup by the names of the layout assets, so no event's id has to be listed
    /// here.
    /// </summary>
    private static GaePopup? FindEntry(SimulatedPlayer player) =>
        player.Router.popUps.OpenPopups.FirstOrDefault() is GaePopup { SceneObject.IsActiveInScene: true } popup
        && player.Game.Host.Assets.NamesOf<HitEntryLayout>().Contains(popup.id) ? popup : null;

    private static PinataCanvas? FindScene(SimulatedPlayer player) => player.Game.Host.Scenes.Find<PinataCanvas>();

    /// <summary>Whether a popup lies over the scene, such as the one about a lost connection.</summary>
    private static bool HasNews(SimulatedPlayer player) => player.Game.Host.Scenes.Find<ConnectionLostPopup>() != null
        || player.Router.popUps.OpenPopups.Any(popup => popup.SceneObject.IsActiveInScene && popup.id != "loading");

    private static string Play(SimulatedPlayer player, PinataCanvas canvas)
    {
        DateTimeOffset latest = player.Now + longestVisit;
        while (canvas.Exists() && !HasNews(player))
        {
            if (player.Now > latest)
                throw new TimeoutException("The pinata isn't broken by any number of hits.");

            // A popup of the canvas goes before hitting. While neither can be pressed, the round
            // only lets time pass.
            if (canvas.popUps.FindShown() is { } popup)
                player.Press(popup.actionButton!);
            else if (!canvas.IsOpening && HeadlessGame.CanClick(canvas.hit))
                player.Game.Click(canvas.hit);
            player.Game.Run(0.15f);
        }

        return "hitting";
    }
}
