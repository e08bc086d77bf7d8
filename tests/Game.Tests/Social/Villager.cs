using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;

namespace Kestrane.Tests.Social;

/// <summary>A player with a device of her own, whose game can be closed and started again at any time.</summary>
internal sealed class Villager : IDisposable
{
    private const float MOMENT = 0.7f;

    private readonly StartedServer server;
    private readonly string folder = Directory.CreateTempSubdirectory("villager-").FullName;

    public Villager(StartedServer server, string name)
    {
        this.server = server;
        Game = Start();
        Id = Game.Player.GetPlayFabId();
        server.Change(Id, player => player.DisplayName = name);
    }

    public string Id { get; }
    public StartedGame Game { get; private set; }

    public IEnumerable<string> Friends => Game.Player.friendsInfo.Keys;
    public Popups PopUps => Game.Find<Router>().popUps;

    /// <summary>As when the window is closed, in the midst of whatever happens.</summary>
    public void Close() => Game.Dispose();

    public void ComeBack() => Game = Start();

    public T OpenFromMenu<T>(string entry) where T : PopUp
    {
        MainMenu menu = Game.Find<MainMenu>();
        if (menu.menuButton.GetState() == 0)
            Game.Click(menu.menuButton);
        Game.Run(MOMENT);
        Game.Click(menu.panel.myButtons.Find(button => button.id == entry)!);
        return See<T>();
    }

    public T See<T>() where T : PopUp
    {
        Game.RunUntil(() => PopUps.OpenPopups.OfType<T>().Any(popup => popup.SceneObject.IsActiveInScene));
        Game.Run(MOMENT);
        return PopUps.OpenPopups.OfType<T>().Last();
    }

    public void ClosePopup(PopUp popup)
    {
        Game.Click(popup.close!);
        Game.Run(MOMENT);
    }

    public void Dispose()
    {
        Close();
        Directory.Delete(folder, recursive: true);
    }

    private StartedGame Start()
    {
        var game = new StartedGame(server.Address, server.Key, folder);
        game.Start();
        game.RunToBoard();
        game.RunUntil(() => game.Find<PlayButton>().isInteractable);
        game.Run(MOMENT);
        return game;
    }
}
