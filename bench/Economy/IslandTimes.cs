using Kestrane.Server;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Time.Testing;

namespace Kestrane.Bench.Economy;

/// <summary>Shows whether the islands take as long as they are meant to.</summary>
internal static class IslandTimes
{
    private static readonly (string Name, double HitRate)[] SKILLS = [("first-timer", 0.6), ("regular", 0.8), ("expert", 0.95)];
    private static readonly DateTimeOffset EVENING = new(2026, 1, 5, 19, 0, 0, TimeSpan.Zero);

    public static async Task Print()
    {
        List<FinishedIsland>[] runs = await Task.WhenAll(SKILLS.Select(skill => Play(skill.HitRate)));

        Console.WriteLine("island | " + string.Join(" | ", SKILLS.Select(skill => $"{skill.Name,-11} turns   min    took")));
        for (int i = 0; i < runs[0].Count; i++)
            Console.WriteLine($"{i + 1,6} | " + string.Join(" | ", runs.Select(run => Cell(run, i))));
    }

    private static string Cell(List<FinishedIsland> run, int i)
    {
        FinishedIsland island = run[i];
        TimeSpan took = i == 0 ? island.SinceStart : island.SinceStart - run[i - 1].SinceStart;
        string time = took.TotalDays >= 1 ? $"{took.TotalDays:0.0} d" : took.TotalHours >= 1 ? $"{took.TotalHours:0.0} h" : $"{took.TotalMinutes:0} min";
        return $"{island.Turns,17} {island.Minutes,5:0} {time,7}";
    }

    private static async Task<List<FinishedIsland>> Play(double hitRate)
    {
        string folder = Directory.CreateTempSubdirectory("furrowmint-bench-").FullName;
        try
        {
            var clock = new FakeTimeProvider(EVENING);
            await using var database = new Database(Path.Combine(folder, "bench.db"));
            IServiceCollection services = new ServiceCollection()
                .AddLogging()
                .AddSingleton<TimeProvider>(clock)
                .AddSingleton(new Content(Path.Combine(AppContext.BaseDirectory, "Content")));
            Features.AddTo(services, typeof(ServerHost).Assembly);
            var features = services.BuildServiceProvider().GetRequiredService<Features>();

            return await database.Run(store =>
            {
                PlayerSession session = new Players(store).Create("player", "player", clock.GetUtcNow());
                var player = new SimulatedPlayer(features, clock, session, hitRate);
                player.PlayUntil(features.Get<IslandStores>().MaxLevel);
                return player.Finished;
            });
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }
}
