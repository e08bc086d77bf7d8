using Kestrane.Ombrix;
using Kestrane.Tarnhold;

namespace Kestrane.Stage;

/// <summary>
/// Enters the lotus trail when its badge shows a number, and turns the wheel until no spins are left. Returns to the board from time to time.
/// </summary>
internal sealed class GoUpTheRiver : IHabit
{
    private static readonly TimeSpan longestStay = TimeSpan.FromMinutes(1);

    private DateTimeOffset end;

    public int Place => 4;

    public string? Act(SimulatedPlayer player)
    {
        PopUp? front = player.Router.FindFront();
        if (front is GaePopup { id: "trailEntryPopup" } entry)
        {
            player.Press(entry.play);
            end = player.Now + longestStay;
            return "a way to the river";
        }

        if (player.Managers.Features.Get<TrailEventsManager>().InTrailScene)
        {
            if (front == null)
                return Play(player, player.Game.Host.Scenes.Find<TrailCanvas>());
            if (CloseNews.FindButton(player) != null)
                return null;

            // The scene may be closing, and the popups that led here continue only after the visit.
            player.Game.Run(0.5f);
            return "a moment on the river";
        }

        return player.Now < player.EndOfVisit && player.OpenBadge("trailBadge") ? "a look at the river" : null;
    }

    private string Play(SimulatedPlayer player, TrailCanvas? canvas)
    {
        if (canvas?.popUps.FindShown() is { } info)
        {
            player.Press(info.SceneObject.GetAllBelow<Button>().Last());
            return "a word about the river";
        }

        if (canvas == null || !canvas.controls.IsInteractable || !HeadlessGame.CanClick(canvas.backButton))
        {
            player.Game.Run(0.5f);
            return "a moment on the river";
        }

        if (canvas.wheel.spinButton.isTurnAllowed && player.Now < end)
        {
            player.Press(canvas.wheel.spinButton);
            return "a turn of the wheel";
        }

        player.Press(canvas.backButton);
        player.Game.RunUntil(() => !canvas.Exists() || HeadlessGame.CanClick(canvas.backButton), 60f);
        return "a way back from the river";
    }
}
