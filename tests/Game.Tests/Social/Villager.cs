using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Stage;
using Kestrane.Tarnhold;

namespace Kestrane.Tests.Social;

/// <summary>A player with their own device, whose game can be closed and started again at any time.</summary>
internal sealed class Villager : IDisposable
{
    private const float MOMENT = 0.7f;

    private readonly StartedServer server;
    private readonly PlatformServices? platform;
    private readonly List<string> greetings = [];
    private readonly string folder = Directory.CreateTempSubdirectory("villager-").FullName;

    /// <param name="link">The link that starts the game for the first time.</param>
    public Villager(StartedServer server, string name, string? link = null, PlatformServices? platform = null)
    {
        (this.server, this.platform) = (server, platform);
        Game = Start(link);
        Id = Game.Player.GetPlayFabId();
        server.Change(Id, player => player.DisplayName = name);
    }

    public string Id { get; }
    public StartedGame Game { get; private set; }

    /// <summary>The popups that have opened by themselves since the start, in order, until the player could build.</summary>
    public IReadOnlyList<string> Greetings => greetings;
    public IEnumerable<string> Friends => Game.Player.friendsInfo.Keys;
    internal Features Features => Game.Find<GameManager>().Managers!.Features;
    public Popups PopUps => Game.Find<Router>().popUps;

    /// <summary>Closes the game like a closed window, whatever is happening.</summary>
    public void Close() => Game.Dispose();

    /// <param name="until">A popup that is to stay open.</param>
    public void ComeBack(string? link = null, string? until = null) => Game = Start(link, until);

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
        Game.RunUntil(() => PopUps.FindShown<T>() != null);
        Game.Run(MOMENT);
        return PopUps.OpenPopups.OfType<T>().Last();
    }

    public void ClosePopup(PopUp popup)
    {
        Game.Click(popup.FindWayOut()!);
        Game.Run(MOMENT);
    }

    public void Dispose()
    {
        Close();
        Directory.Delete(folder, recursive: true);
    }

    private StartedGame Start(string? link = null, string? until = null)
    {
        greetings.Clear();
        var game = new StartedGame(server.Address, server.Key, folder);
        if (platform != null)
            game.Config.Platform = platform;
        game.Config.Link = link == null ? null : LinkAddress.Find(link)!;
        game.Config.MoreFeatures.AddRange([typeof(KnownAlbum), typeof(KnownEvents)]);
        game.Start();
        game.RunAndAnswerUntil(() =>
        {
            if (game.Host.Scenes.Find<LoginPopup>() is { SceneObject.IsActiveInScene: true } invitation)
                Answer(game, invitation, invitation.panel.GuestButton);
            return game.IsOnBoard;
        });

        game.RunUntil(() =>
        {
            if (game.Find<Router>().popUps.OpenPopups.FirstOrDefault(popup => popup.SceneObject.IsActiveInScene && popup.id != "loading") is { } news)
            {
                if (news.id == until)
                    return true;

                // The invitation closes by itself.
                if (news is not InvitePopup)
                    Answer(game, news, news.SceneObject.GetAllBelow<Button>().Last(button => button.SceneObject.IsActiveInScene));
                else if (greetings.LastOrDefault() != news.id)
                    greetings.Add(news.id);
            }

            return until == null && game.Find<PlayButton>().isInteractable;
        });
        game.Run(MOMENT);
        return game;
    }

    private void Answer(StartedGame game, PopUp popup, Button button)
    {
        greetings.Add(popup.id);
        game.Run(MOMENT);
        game.Click(button);
        game.RunUntil(() => !popup.SceneObject.Exists() || !popup.SceneObject.IsActiveInScene);
    }
}
