using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>Follows the guide during the tutorial. Popups and raids are left to the usual habits.</summary>
internal sealed class FollowGuide : IHabit
{
    /// <summary>Comes first, because during the tutorial nothing else can be pressed.</summary>
    public int Place => 0;

    public string? Act(SimulatedPlayer player)
    {
        if (!player.Player.IsInTutorial || player.Board.IsTurnInProgress || player.Router.popUps.OpenPopupsAmount > 0)
            return null;

        // The guide may speak after each turn.
        player.Game.Run(0.5f);
        Component? target = player.Game.Host.Scenes.Find<Guide>() is { IsHoldingBack: true } guide ? guide.target : null;
        if (target is PlayButton { isInteractable: true } && player.Router.popUps.OpenPopupsAmount == 0)
            return BuildBridges.Build(player);
        if (target is CharacterSelectionPage page)
            target = page.characterPageUIManager.FindLastButton();
        if (target is not PlayButton && target.Exists() && HeadlessGame.CanClick(target))
            player.Press(target);
        return "a step with the guide";
    }
}
