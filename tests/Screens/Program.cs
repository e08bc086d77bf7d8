using System.Globalization;
using Kestrane.Screens;
using Kestrane.Stage;
using Kestrane.Tolvik;

// usage: Screens FOLDER [NAME...] [--size WxH] [--strip MOMENTS [--seconds TO | --seconds FROM-TO]]
// A name stands for all views that contain it. Several processes share the work; each but the first is told its --part of it.
int parts = Math.Clamp(Environment.ProcessorCount, 1, MOST_PARTS);
int part = int.Parse(FindOption("--part") ?? "0", CultureInfo.InvariantCulture);
Process[] others = part == 0 ? [.. Enumerable.Range(1, parts - 1).Select(StartPart)] : [];
string target = args[0];
string[] names = [.. args.Skip(1).TakeWhile(arg => !arg.StartsWith("--", StringComparison.Ordinal))];
string[] size = (FindOption("--size") ?? "540x960").Split('x');
int moments = int.Parse(FindOption("--strip") ?? "0", CultureInfo.InvariantCulture);
float[] seconds = [.. (FindOption("--seconds") ?? "").Split('-', StringSplitOptions.RemoveEmptyEntries)
    .Select(part => float.Parse(part, CultureInfo.InvariantCulture))];

string data = Directory.CreateTempSubdirectory("furrowmint-screens-").FullName;
int errors = 0;
FilmTime? film = moments > 0 ? new() : null;
using (GameHost host = new(typeof(Client).Assembly, data, film ?? TimeProvider.System))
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
        From: seconds.Length > 1 ? seconds[0] : 0f, To: seconds.Length > 0 ? seconds[^1] : null, film);
    host.Run("Tour");
}
Directory.Delete(data, recursive: true);
return errors == 0 ? 0 : 1;

string? FindOption(string name) => Array.IndexOf(args, name) is > 0 and int at ? args[at + 1] : null;
