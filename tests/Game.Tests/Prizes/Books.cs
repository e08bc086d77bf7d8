using Kestrane.Ombrix;
using Kestrane.Stage;
using Kestrane.Tolvik;

namespace Kestrane.Tests.Prizes;

internal static class Books
{
    /// <summary>Checks that the game, the screen and the server have the same balances.</summary>
    public static void Check(HeadlessGame game, StartedServer server, Player player, Router router)
    {
        // Counters may still be running.
        game.Run(2f);
        Dictionary<string, long> stored = [];
        server.Change(player.GetPlayFabId(), record => stored = record.Balances.All());
        Assert.Equal(stored, player.virtualCurrency);
        Assert.Equal(
            [stored["CN"], stored["GM"], stored["ST"]],
            [router.topPanel.coins.Value, router.topPanel.gems.Value, router.steps.Value]);
    }
}
