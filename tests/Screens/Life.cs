using Kestrane.Ombrix;
using Kestrane.Stage;

namespace Kestrane.Screens;

/// <summary>Pictures of a simulated player's way through the second world: each level, and each view that opens for the first time.</summary>
internal sealed class Life
{
    private const int LAST_LEVEL = 13, LAST_DAY = 10, MOST_DAYS = 30;

    private readonly string folder;
    private readonly SimulatedPlayer player;
    private readonly HashSet<string> seen = [];

    private Life(string folder, Vector2 size, SimulatedPlayer player)
    {
        (this.folder, this.player) = (Path.Combine(folder, "life"), player);
        Directory.CreateDirectory(this.folder);
        player.Game.Host.App.WindowSize = size;
        player.OnPressing += Look;
        player.OnActed += Follow;
    }

    public static void Film(string folder, Vector2 size)
    {
        using var player = new SimulatedPlayer(content: OtherWorld.NewContent);
        _ = new Life(folder, size, player);
        player.PlayUntil(player.Now.AddDays(MOST_DAYS), () => player.Player.Level >= LAST_LEVEL && player.Day >= LAST_DAY);
    }

    private void Look(Component button)
    {
        string place = button.SceneObject.GetAbove<PopUp>()?.id ?? button.SceneObject.GetAbove<MiniGame>()?.GetType().Name
            ?? (player.Game.Host.Scenes.Active.Name is "Game" ? FindPage() : player.Game.Host.Scenes.Active.Name);
        Take(place);
    }

    private void Follow(string action) => Take($"level{player.Player.Level}");

    private string FindPage() => player.Router.menuTabs.tabs.FirstOrDefault(tab => tab.IsSelected())?.SceneObject.Name ?? "page";

    private void Take(string name)
    {
        if (!seen.Add(name))
            return;

        string file = Path.Combine(folder, $"{seen.Count:000}-{name.Replace('/', '-')}.png");
        File.WriteAllBytes(file, player.Game.Capture().ToPng());
        Console.WriteLine($"{player.Now:MM-dd HH:mm:ss} {file}");
    }
}
