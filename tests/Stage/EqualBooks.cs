using Kestrane.Ombrix;
using Kestrane.Server;
using Kestrane.Tarnhold;

namespace Kestrane.Stage;

/// <summary>Compares what the game and its server know of the player.</summary>
internal static class EqualBooks
{
    /// <summary>Returns the first difference between the balances in the game, on the screen and on the server; null if there is none.</summary>
    public static string? FindDifference(StartedServer server, StartedGame game)
    {
        string id = game.Player.GetPlayFabId();
        Dictionary<string, long> stored = server.Look(id, player => player.Balances.All());
        Dictionary<string, long> found = game.Player.virtualCurrency;
        List<(string What, object Stored, object Found)> pairs = [("the bank", Write(stored.Except(found)), Write(found.Except(stored)))];
        if (game.Find<GameManager>().Managers!.Features.Get<GAEEventManager>() is { Event: { } gae, LiveopsID: var bar })
            pairs.Add(("the mission bar", server.Look(id, player =>
                server.Get<TimedEvents>().All.OfType<MissionBar>().Single(known => known.Id == bar).PointsOf(player)), gae.GaeBase.Total));

        // The prize of a finished island is shown with its popup.
        Dictionary<string, long> shown = game.Player.ShownCurrency;
        Router router = game.Find<Router>();
        pairs.AddRange(
            ("the steps shown", shown["ST"], (long)router.steps.Value),
            ("the coins shown", shown["CN"], (long)router.topPanel.coins.Value),
            ("the gems shown", shown["GM"], (long)router.topPanel.gems.Value),
            ("the shields shown", shown["SH"], (long)router.topPanel.shields.shieldIndex));
        return pairs.Where(pair => !pair.Stored.Equals(pair.Found))
            .Select(pair => $"The server has {pair.Stored}, but {pair.What} is {pair.Found}.").FirstOrDefault();

        static string Write(IEnumerable<KeyValuePair<string, long>> bank) => string.Join(' ', bank.OrderBy(entry => entry.Key));
    }
}
