using System.Diagnostics;
using System.Globalization;
using Kestrane.Screens;
using Kestrane.Stage;
using Kestrane.Tolvik;

// Usage: Screens FOLDER [NAME...] [--size WxH] [--strip MOMENTS [--seconds TO | --seconds FROM-TO]] [--other], or Screens FOLDER --life
// [--size WxH]. A name stands for all views that contain it.
string target = args[0];
string[] names = [.. args.Skip(1).TakeWhile(arg => !arg.StartsWith("--", StringComparison.Ordinal))];
string[] size = (FindOption("--size") ?? "540x960").Split('x');
int moments = int.Parse(FindOption("--strip") ?? "0", CultureInfo.InvariantCulture);
if (args.Contains("--life"))
{
    Life.Film(target, new Vector2(int.Parse(size[0]), int.Parse(size[1])));
    return 0;
}

float[] seconds = [.. (FindOption("--seconds") ?? "").Split('-', StringSplitOptions.RemoveEmptyEntries)
    .Select(part => float.Parse(part, CultureInfo.InvariantCulture))];

// Several processes draw the views, and each gets its share as an option: --share 2/8.
if (names.Length == 0 && FindOption("--share") == null)
    return DrawInShares(Environment.ProcessorCount);
int[] share = [.. (FindOption("--share") ?? "0/1").Split('/').Select(int.Parse)];

string data = Directory.CreateTempSubdirectory("furrowmint-screens-").FullName;
int errors = 0;
FilmTime film = new();
using (GameHost host = new(typeof(Client).Assembly, data, film))
{
    host.OnError += (what, error) =>
    {
        errors++;
        Console.Error.WriteLine($"{what} {error}");
    };
    host.Assets.AddClasses(typeof(Samples).Assembly);
    host.Assets.AddClasses(typeof(Tour).Assembly);
    Tour.Plan = new TourPlan(
        target, names, new Vector2(int.Parse(size[0]), int.Parse(size[1])), moments,
        From: seconds.Length > 1 ? seconds[0] : 0f, To: seconds.Length > 0 ? seconds[^1] : null, film, Share: share[0], Shares: share[1],
        IsOther: args.Contains("--other"));
    host.App.DrawsFrames = false;
    host.App.HasVerticalSync = false;
    host.App.TargetFrameRate = 10_000;
    host.Run("Tour");
}
Directory.Delete(data, recursive: true);
return errors == 0 ? 0 : 1;

string? FindOption(string name) => Array.IndexOf(args, name) is > 0 and int at ? args[at + 1] : null;

int DrawInShares(int shares)
{
    Process[] processes = [.. Enumerable.Range(0, shares).Select(number =>
    {
        ProcessStartInfo start = new(Environment.ProcessPath!, [.. args, "--share", $"{number}/{shares}"]);

        // Without a graphics card, each process would use all cores for drawing.
        start.Environment["LP_NUM_THREADS"] = "1";
        return Process.Start(start)!;
    })];
    foreach (Process process in processes)
        process.WaitForExit();
    return processes.Max(process => process.ExitCode);
}
