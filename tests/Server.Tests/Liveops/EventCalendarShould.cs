/*
 * Checks the calendar that is built from the content folder: which events run at a given time, how
 * they spread over the days, and what ids and dates their runs carry. The tests ask one shared
 * calendar for the runs at a moment and need no server. Only the last one builds its own, from a
 * temporary folder, to see a misspelt slot reported while loading.
 */
namespace Kestrane.Server.Tests;

public class EventCalendarShould
{
    private static readonly DateTimeOffset day0 = new(2026, 1, 5, 12, 0, 0, TimeSpan.Zero);
    private static readonly EventCalendar calendar = new(new Content(Path.Combine(AppContext.BaseDirectory, "Content")));

    /// <summary>
    /// Checks two seasons for players of each level, hour by hour; also seasons some years later and before the first one.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    [InlineData(-2)]
    [InlineData(131)]
    public void BeginOneEventADayAndNeverCrowdTheBoard(int firstSeason)
    {
        for (int level = 1; level <= 30; level++)
        {
            // Runs already under way a minute before the first noon count as known, so a run that
            // begins again at a season's border is caught on day 0 too.
            var before = new HashSet<string>(Visible(day0.AddDays(firstSeason * 28).AddMinutes(-1), level).Select(run => run.ConfigId));
            int quietDays = 0;
            for (int day = 0; day < 56; day++)
            {
                DateTimeOffset noon = day0.AddDays(firstSeason * 28 + day);
                // A beginning is a start at exactly 12:00, so a day here lasts from noon to noon.
                // No day may have two, and a ConfigId may not begin again within the 56 days.
                string[] begun = [.. Visible(noon, level).Where(run => run.Start == noon).Select(run => run.ConfigId)];

                Assert.True(begun.Length <= 1, $"On day {day % 28}, several events begin for level {level}: {string.Join(", ", begun)}");
                Assert.False(before.Overlaps(begun), $"On day {day % 28}, an event begins again: {string.Join(", ", begun)}");
                quietDays += begun.Length == 0 ? 1 : 0;
                before.UnionWith(begun);

                for (int hour = 0; hour < 24; hour++)
                {
                    List<EventRun> seen = Visible(noon.AddHours(hour), level);
                    Assert.True(
                        seen.DistinctBy(run => run.Slot).Count() == seen.Count,
                        $"On day {day % 28}, two events have the same slot: {string.Join(", ", seen.Select(run => run.ConfigId))}");
                    Assert.InRange(seen.Count(run => run.Slot.IsOnBoard), 0, MostCountdowns(level));
                }
            }

            // From level 14 on, at most 2 of the 56 days may bring nothing new; for lower levels
            // the quiet days aren't limited.
            if (level >= 14)
                Assert.InRange(quietDays, 0, 2);
        }

        // The points of the daily missions have no countdown of their own.
        static List<EventRun> Visible(DateTimeOffset now, int level) =>
            [.. calendar.Running(now).Where(run => level >= run.Slot.Lock && run.Id != "DailyMissionsGae")];
    }

    /// <summary>
    /// A run includes its start and excludes its end: Trail is listed at noon on 6 January, when it
    /// begins, and no longer on 10 January at 11:00, when it ends. 2 February, 11:30, is the last
    /// half hour of the first season of 28 days, and the date in 2025 lies before day0.
    /// </summary>
    [Theory]
    [InlineData("2026-01-06T12:00:00Z", "Gae, Trail")]
    [InlineData("2026-01-10T11:00:00Z", "Gae, MesA, SeasonPass")]
    [InlineData("2026-02-07T12:00:00Z", "Gae, HiddenChest, MesE, SeasonPass")]
    [InlineData("2026-02-02T11:30:00Z", "JackInTheBox, SeasonPass")]
    [InlineData("2025-12-28T12:00:00Z", "Gae, MesE, MidChase, Rocket, SeasonPass, TournamentB")]
    public void BeTheSameForTheSameDate(string date, string running) => Assert.Equal(running, string.Join(", ", calendar
        .Running(DateTimeOffset.Parse(date)).Select(run => run.Id).Where(id => !id.StartsWith("Daily")).Order()));

    [Fact]
    public void GiveEachRunItsOwnIdAndDates()
    {
        EventRun trail = calendar.Running(day0.AddDays(2)).Single(run => run.Id == "Trail");
        Assert.Equal(
            ("trail_20260106", "2026-01-06T12:00:00Z", "2026-01-10T11:00:00Z"),
            (trail.ConfigId, ServerTime.Text(trail.Start), ServerTime.Text(trail.End)));

        EventRun missions = calendar.Running(day0).Single(run => run.Id == "DailyMissions");
        Assert.Equal(("missions_20260105", "2026-01-05T23:59:00Z"), (missions.ConfigId, ServerTime.Text(missions.End)));
    }

    /// <summary>
    /// The most events on the board that a level may see at once: 1 up to level 6, one more at each
    /// of the levels 7 to 10, and 6 from level 12.
    /// </summary>
    private static int MostCountdowns(int level) => level switch { < 7 => 1, 7 => 2, 8 => 3, 9 => 4, < 12 => 5, _ => 6 };

    /// <summary>With a misspelt slot, all players would miss all events.</summary>
    [Fact]
    public void NameTheSlotThatIsMisspelt()
    {
        DirectoryInfo folder = Directory.CreateTempSubdirectory("furrowmint-calendar-");
        try
        {
            // The run names "bra", while the only slot is "bar". Building the calendar must
            // already fail, with a message that gives the file, the list, the entry counted from 1
            // and the nearest name.
            File.WriteAllText(Path.Combine(folder.CreateSubdirectory("liveops").FullName, "calendar.json"), """
                {
                  "start": "2026-01-05T12:00:00Z", "season": 28, "slots": { "bar": { "lock": 3, "open": 4 } }, "daily": [], "own": [],
                  "runs": [{ "slot": "bra", "ids": ["Gae"], "days": [0], "lasts": 7 }]
                }
                """);
            string message = Assert.Throws<InvalidDataException>(() => new EventCalendar(new Content(folder.FullName))).Message;
            Assert.Equal("liveops/calendar.json/runs, entry 1: There is no slot \"bra\". Is it \"bar\"?", message);
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }
}
