using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>Counts points on the bars of timed events. The game counts them itself too, without reporting them.</summary>
internal sealed class PointBars(EventPrizes prizes)
{
    /// <summary>Adds points to a bar and pays the prizes that they reach.</summary>
    /// <param name="total">The bar's points before the gain.</param>
    /// <param name="extra">The extra prize at a mission of this bar.</param>
    /// <param name="hasPrizes">False if only the points count, and no prizes are paid.</param>
    public BarGain Add(PlayerSession player, GaeBaseServerData bar, int total, long points, GaeExtraReward? extra = null, bool hasPrizes = true)
    {
        int gain = (int)Math.Clamp(points, 0, int.MaxValue - total);
        MissionHandler before = Fill(bar, total);
        if (!hasPrizes || before.AreAllMissionsCompleted())
            return new BarGain(total + gain, gain, [], before);

        if (extra != null)
            before.AddExtraReward(new MissionExtraReward(extra), isActive: true);
        List<List<PrizeBundle>> stops = before.CalculatePrizes(gain, prizes.For(player));
        foreach (PrizeBundle prize in stops.SelectMany(stop => stop))
            prizes.Pay(player, prize, bar.vcmultipliers_id);
        return new BarGain(total + gain, gain, stops, Fill(bar, total + gain));
    }

    /// <summary>Returns the bar's treasures in their three sizes, each with the number of pillars in forty that hold one.</summary>
    /// <param name="name">The common beginning of the treasures' ids.</param>
    public static Dictionary<string, double> TreasuresOf(string name) =>
        new() { [name + "_small"] = 2, [name + "_medium"] = 1, [name + "_large"] = 1 };

    /// <summary>Adds a bar's gain to the answer to the turn, so that the game shows the same points.</summary>
    /// <param name="id">The event's name.</param>
    /// <param name="gain">Null if the player doesn't take part any more.</param>
    public static void Tell(TurnPlayed turn, string id, BarGain? gain)
    {
        const string REWARDS = "bar_rewards";
        if (!turn.Reply.ContainsKey(REWARDS))
            turn.Reply[REWARDS] = new Dictionary<string, RaidReward>();
        ((Dictionary<string, RaidReward>)turn.Reply[REWARDS])[id] = gain == null ? RaidReward.None : Describe(gain);
    }

    public static RaidReward Describe(BarGain gain) => new(true, [.. gain.Stops.Select(EventPrizes.Join)], gain.Points);

    /// <summary>Returns the bar with that many points.</summary>
    public static MissionHandler Fill(GaeBaseServerData bar, int total)
    {
        var handler = new MissionHandler(bar, total);
        handler.Init();
        handler.StayFull();
        return handler;
    }
}
