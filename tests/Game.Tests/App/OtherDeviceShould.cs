using System.Security.Cryptography;
using System.Text;
using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tolvik;

namespace Kestrane.Tests.App;

/// <summary>A player who goes on playing on another computer, while the first one still builds.</summary>
[Collection(nameof(Alone))]
public sealed class OtherDeviceShould
{
    /// <summary>Neither auto-play nor a last bridge may take the island back, or use its energy.</summary>
    [Theory]
    [InlineData(true, 10)]
    [InlineData(false, 1)]
    public void KeepTheIslandUntilItIsAskedFor(bool isAutoPlay, int steps)
    {
        using var game = new PlayedBoard(player => player.Level = 4, Fill, steps, expectsErrors: true);
        using var other = new StartedGame(game.Server.Address, game.Server.Key, game.Server.FriendFolder, game.Host.Clock.Provider.GetUtcNow());
        other.ExpectsErrors = true;
        string device = DeviceInfoProvider.GetDeviceIdentifier(other.Host.Preferences), id = game.Player.GetPlayFabId();
        game.Server.Change(id, player => player.Store.Execute(
            "INSERT INTO identities VALUES ('device', ?1, ?2)", Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(device))), id));

        // Awaits continue in the game whose frame ran last.
        game.RunFrame();
        if (isAutoPlay)
            game.Click(game.Router.autoPlayBar);
        other.RunFrame();
        other.Start();
        if (!isAutoPlay)
        {
            game.RunFrame();
            game.StartBuilding();
            other.RunFrame();
        }

        other.RunAndAnswerUntil(() => IsOther());
        for (int second = 0; second < 40; second++)
        {
            other.RunFrame();
            other.Run(1f);
            Follow();
        }

        Assert.True(IsToldOf(game));
        Assert.False(IsToldOf(other));
        Assert.InRange(game.Server.Look(id, player => player.Balances["ST"]), steps - 1, steps);

        bool IsOther()
        {
            Follow();
            return other.IsOnBoard;
        }

        void Follow()
        {
            while (game.Host.Clock.Provider.GetUtcNow() < other.Host.Clock.Provider.GetUtcNow())
                game.RunFrame();
        }

        static bool IsToldOf(StartedGame on) =>
            on.Host.Scenes.FindAll<PopUp>().Any(popup => popup is { id: "sessionRevokedPopup", SceneObject.IsActiveInScene: true });

        static void Fill(Preferences preferences)
        {
            preferences.SetInt("auto_playScore", 10);
            preferences.SetText("auto_playDate", $"{HeadlessGame.Today.GetUtcNow().Ticks}");
        }
    }
}
