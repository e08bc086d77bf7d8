using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>Counts points on the bars of timed events. The game fills its own copy and reports none of it.</summary>
internal sealed class PointBars(EventPrizes prizes)
{
    /// <summary>Adds points to a bar and pays the prizes that they reach.</summary>
    /// <param name="total">The bar's points before the gain.</param>
    /// <param name="extra">A prize that waits at a mission of this bar.</param>
    /// <param name="hasPrizes">False where only the points count.</param>
    public BarGain Add(PlayerSession player, GaeBaseServerData bar, int total, long points, GaeExtraReward? extra = null, bool hasPrizes = true)
    {
        int gain = (int)Math.Clamp(points, 0, int.MaxValue - total);
        MissionHandler before = Filled(bar, total);
        if (!hasPrizes || before.AreAllMissionsCompleted())
            return new BarGain(total + gain, gain, [], before);

        if (extra != null)
            before.AddExtraReward(new MissionExtraReward(extra), isActive: true);
        List<List<PrizeBundle>> stops = before.CalculatePrizes(gain, prizes.For(player));
        foreach (PrizeBundle prize in stops.SelectMany(stop => stop))
            prizes.Pay(player, prize, bar.vcmultipliers_id);
        return new BarGain(total + gain, gain, stops, Filled(bar, total + gain));
    }

    /// <summary>The three sizes of a bar's treasures, and on how many of forty pillars they lie.</summary>
    /// <param name="name">What their names begin with.</param>
    public static Dictionary<string, double> TreasuresOf(string name) =>
        new() { [name + "_small"] = 2, [name + "_medium"] = 1, [name + "_large"] = 1 };

    /// <summary>Tells the game what a turn has brought, so that its own bar shows the same.</summary>
    /// <param name="id">The event's name.</param>
    /// <param name="gain">Null when the player doesn't take part any more.</param>
    public static void Tell(TurnPlayed turn, string id, BarGain? gain)
    {
        const string REWARDS = "bar_rewards";
        if (!turn.Reply.ContainsKey(REWARDS))
            turn.Reply[REWARDS] = new Dictionary<string, RaidReward>();
        ((Dictionary<string, RaidReward>)turn.Reply[REWARDS])[id] = gain == null ? RaidReward.NONE : Describe(gain);
    }

    public static RaidReward Describe(BarGain gain) => new(true, [.. gain.Stops.Select(EventPrizes.Join)], gain.Points);

    private static MissionHandler Filled(GaeBaseServerData bar, int total)
    {
        var handler = new MissionHandler(bar, total);
        handler.Init();
        handler.StayFull();
        return handler;
    }
}
