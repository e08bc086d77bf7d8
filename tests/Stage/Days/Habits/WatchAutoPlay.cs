using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Stage;

/// <summary>Sometimes starts auto-play, and stops it after a while unless it has ended by itself.</summary>
internal sealed class WatchAutoPlay : IHabit
{
    private const int VISITS_PER_USE = 3, MOMENTS_BEFORE_END = 25;

    private DateTimeOffset lastVisit;

    /// <summary>Comes before <see cref="BuildBridges"/>.</summary>
    public int Place => 85;

    public string? Act(SimulatedPlayer player)
    {
        AutoPlayBar bar = player.Router.autoPlayBar;
        if (player.Managers.AutoPlay.IsAutoPlayActive)
        {
            if (player.Now >= player.EndOfVisit || player.Luck.Next(MOMENTS_BEFORE_END) == 0)
                player.Press(bar);
            else
                player.Game.Run(1f);
            return "a bridge that builds itself";
        }

        if (player.Now >= player.EndOfVisit || lastVisit == player.EndOfVisit || player.Board.IsTurnInProgress
            || player.Managers.AutoPlay.IsAutoPlayLock() || player.Player.GetSteps() < player.Models.Game.bet.value || !HeadlessGame.CanClick(bar))
            return null;

        lastVisit = player.EndOfVisit;
        if (player.Luck.Next(VISITS_PER_USE) > 0)
            return null;

        // Auto-play is earned with perfect bridges; the missing ones are added here.
        GamePlayChallenge challenge = player.Managers.Challenges.Find("auto_play")!;
        for (int missing = challenge.Goal - challenge.Score; missing > 0; missing--)
            player.Board.OnHitPerfect.Raise(false);
        player.Press(bar);
        return "a wish for auto-play";
    }
}
