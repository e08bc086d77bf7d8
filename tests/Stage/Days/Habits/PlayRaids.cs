using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>Opens chests until the jackpot or the alarm, attacks the first intact building, and returns home.</summary>
internal sealed class PlayRaids : IHabit
{
    public int Place => 20;

    /// <summary>Whether a raid is open, during which the turn waits.</summary>
    public static bool IsAway(SimulatedPlayer player) => FindScreen(player) != null;

    public string? Act(SimulatedPlayer player)
    {
        if (!player.Board.IsTurnInProgress)
            return null;

        if (FindScreen(player) is { } screen && FindButton(screen) is { } button)
            player.Press(button);
        else
            player.Game.Run(0.5f);
        return "a raid";
    }

    private static MiniGame? FindScreen(SimulatedPlayer player) =>
        player.Raids.SceneObject.GetAllBelow<MiniGame>().FirstOrDefault(screen => screen.SceneObject.IsActiveInScene);

    /// <summary>The next button to press; null while an animation is running.</summary>
    internal static Component? FindButton(MiniGame screen) => screen switch
    {
        StealMiniGame steal => steal.quitButton.SceneObject.IsActiveInScene
            ? steal.quitButton
            : steal.stealGameItem.Find(chest => !chest.IsOpen && chest.button.IsInteractable)?.button,
        AttackMiniGame attack => new[] { attack.okButton, attack.homeButton }.FirstOrDefault(way => way.SceneObject.IsActiveInScene)
            ?? attack.stage.Island?.Items.OfType<IslandItemAttack>().Where(item => item.IsTarget && item.Clickable)
                .SelectMany(FindPresses).FirstOrDefault(HeadlessGame.CanClick),
        _ => null
    };

    /// <summary>A building's sign and its walls may cover each other; a press on either selects the building.</summary>
    internal static IEnumerable<Component> FindPresses(IslandItemAttack item) => [.. item.SceneObject.GetAllBelow<Button>(), item];
}
