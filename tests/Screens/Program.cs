using Kestrane.Screens;
using Kestrane.Stage;
using Kestrane.Tolvik;

// usage: Screens FOLDER [NAME...] [--size WxH]; a name stands for all views that contain it.
string target = args[0];
int sizeAt = Array.IndexOf(args, "--size");
string[] size = (sizeAt < 0 ? "540x960" : args[sizeAt + 1]).Split('x');
string[] names = args[1..(sizeAt < 0 ? args.Length : sizeAt)];

string data = Directory.CreateTempSubdirectory("furrowmint-screens-").FullName;
int errors = 0;
using (GameHost host = new(typeof(Client).Assembly, data, TimeProvider.System))
{
    host.OnError += (what, error) =>
    {
        errors++;
        Console.Error.WriteLine($"{what} {error}");
    };
    host.Assets.AddClasses(typeof(Samples).Assembly);
    host.Assets.AddClasses(typeof(Tour).Assembly);
    Tour.Plan = new TourPlan(target, names, new Vector2(int.Parse(size[0]), int.Parse(size[1])));
    host.Run("Tour");
}
Directory.Delete(data, recursive: true);
return errors == 0 ? 0 : 1;
