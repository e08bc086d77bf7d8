using Kestrane.Tolvik;

namespace Kestrane.Server;

/// <summary>The bar of the daily missions. Each claimed mission brings points.</summary>
internal sealed class DailyBar(EventFrame frame, PointBars bars) : TimedEvent(frame, "DailyMissionsGae", "missions/bar")
{
    private GaeBaseServerData? bar;

    public override string Currency => Currencies.DAILY_POINTS;

    /// <summary>Adds points to the bar of the day in which the moment lies, and pays the prizes that they reach.</summary>
    public void Add(PlayerSession player, DateTimeOffset moment, int points)
    {
        EventRun day = Frame.Calendar.Find(player, Id, moment)!;
        bar ??= EventContent.ReadBar(Template["GaeBase"]!);
        Write(player, day, bars.Add(player, bar, Read<int>(player, day), points).Total);
    }

    protected override bool Describe(Pull pull, EventRun run, EventEntry entry)
    {
        entry.GaeScore = Read<int>(pull.Player, run);
        return true;
    }
}
