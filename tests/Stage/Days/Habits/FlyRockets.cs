using Kestrane.Ombrix;
using Kestrane.Tarnhold;

namespace Kestrane.Stage;

/// <summary>Flies rockets while the player has some, and leaves each after a random time, unless it bursts earlier.</summary>
internal sealed class FlyRockets : IHabit
{
    private const int FLIGHTS_PER_VISIT = 3;

    private const int HIGH_BET = 5;

    /// <summary>The longest flight, in seconds after the first prize.</summary>
    private const int MOST_DARING = 8;

    private int flights;

    /// <summary>The end of the last visit in which the player flew rockets, because once in each visit is enough.</summary>
    private DateTimeOffset seenUntil;

    public int Place => 7;

    public string? Act(SimulatedPlayer player)
    {
        RocketManager rockets = player.Managers.Features.Get<RocketManager>();
        if (!rockets.IsInScene)
        {
            flights = 0;
            return player.Now < player.EndOfVisit && seenUntil != player.EndOfVisit ? Enter(player) : null;
        }

        if (HasQuestion(player))
            return null;

        if (HasNews(player) || player.Game.Host.Scenes.Find<RocketCanvas>() is not { } canvas)
        {
            player.Game.Run(0.5f);
            return "a moment on the way, or until the speech bubble has gone";
        }

        if (canvas.popUps.OpenPopups.FirstOrDefault(popup => popup.SceneObject.IsActiveInScene && popup.actionButton.Exists()) is { } popup)
        {
            player.Press(popup.actionButton!);
            return "a look at how rockets work";
        }

        if (HeadlessGame.CanClick(canvas.reset))
            player.Press(canvas.reset);
        else if (HeadlessGame.CanClick(canvas.cashout))
            TakeInTime(player, canvas);
        else if (!canvas.controls.IsInteractable || !HeadlessGame.CanClick(canvas.launch))
            player.Game.Run(0.5f);
        else if (HasMany(player, canvas))
        {
            player.Press(canvas.betButton);
            return "a higher bet on a rocket";
        }
        else if (flights < FLIGHTS_PER_VISIT && player.Player.GetRocketCurrency() > 0)
        {
            flights++;
            player.Press(canvas.launch);
            return "the start of a rocket";
        }
        else
        {
            player.Press(canvas.back);
            return "enough of rockets";
        }

        return "a moment with a rocket";
    }

    private string? Enter(SimulatedPlayer player)
    {
        if (!player.OpenBadge("rocketBadge"))
            return null;

        seenUntil = player.EndOfVisit;
        if (player.Router.popUps.OpenPopups.OfType<GaePopup>().FirstOrDefault() is { } entry)
            player.Press(entry.play);
        return "a look at the rockets";
    }

    /// <summary>Whether the player has enough rockets to bet more on each flight of this visit.</summary>
    private bool HasMany(SimulatedPlayer player, RocketCanvas canvas) =>
        player.Player.GetRocketCurrency() >= HIGH_BET * (FLIGHTS_PER_VISIT - flights) && flights < FLIGHTS_PER_VISIT
        && int.TryParse(canvas.betButton.text.Text.Trim('x', '×'), out int bet) && bet < HIGH_BET && HeadlessGame.CanClick(canvas.betButton);

    private static void TakeInTime(SimulatedPlayer player, RocketCanvas canvas)
    {
        player.Game.Run(player.Luck.Next(MOST_DARING));
        if (canvas.Exists() && HeadlessGame.CanClick(canvas.cashout))
            player.Game.Click(canvas.cashout);
    }

    private static bool HasNews(SimulatedPlayer player) => player.Router.popUps.OpenPopups.Any(popup => popup.SceneObject.IsActiveInScene);

    /// <summary>Whether the front popup has a button, such as the one about a lost connection.</summary>
    private static bool HasQuestion(SimulatedPlayer player) => player.Game.Host.Scenes.Find<ConnectionLostPopup>() != null
        || player.Router.FindFront()?.SceneObject.GetAllBelow<Button>()
            .Any(button => button.SceneObject.IsActiveInScene && button.IsInteractable) == true;
}
