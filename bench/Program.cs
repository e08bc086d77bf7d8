using Kestrane.Bench;
using Kestrane.Bench.Economy;

// How many turns, minutes and days each island takes players of three levels of skill.
if (args is ["economy"])
{
    await IslandTimes.Print();
    return;
}

if (args is ["server"])
{
    Figure.Print(await ServerFigures.Measure());
    return;
}

string folder = Path.Combine(Path.GetTempPath(), $"bench-{Environment.ProcessId}");
using GameHost host = new(typeof(BoardScene).Assembly, folder, TimeProvider.System);
host.OnError += (what, error) => Console.Error.WriteLine($"{what} {error}");
host.App.HasVerticalSync = false;
host.App.TargetFrameRate = 1000;
Meter.Options = args.Select(arg => arg.Split('=', 2)).ToDictionary(arg => arg[0], arg => arg[^1]);
host.Run("Board");
Directory.Delete(folder, recursive: true);
