using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tarnhold;

namespace Kestrane.Tests.App;

public sealed class StartShould : IDisposable
{
    private readonly StartedServer server = new(TimeProvider.System);
    private readonly string folder = Directory.CreateTempSubdirectory("game-").FullName;

    public void Dispose()
    {
        server.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void LeadToTheBoardAndAskOnlyOnce()
    {
        string player;
        using (var first = new StartedGame(server, folder))
        {
            first.Start();
            first.RunToBoard();
            first.RunUntil(() => first.Find<PlayButton>().isInteractable);
            first.Press(first.Find<PlayButton>());
            Assert.True(first.Find<GamePlayManager>().IsTurnInProgress);
            player = first.Find<GameManager>().Models.Player.GetPlayFabId();
        }

        using var second = new StartedGame(server, folder);
        second.Start();
        second.RunUntil(() => second.IsOnBoard);
        Assert.Equal(player, second.Find<GameManager>().Models.Player.GetPlayFabId());
    }
}
