/*
 * Runs the "Widgets" scene in a 540 by 960 window, with a temporary data folder that is deleted
 * afterwards.
 */
using Kestrane.Ombrix;
using Kestrane.Stage;

namespace Kestrane.Bench;

/// <summary>Shows the game's own views in the real window.</summary>
internal static class WidgetsRun
{
    public static void Run()
    {
        string folder = Path.Combine(Path.GetTempPath(), $"bench-{Environment.ProcessId}");
        // The block disposes the host before its folder is deleted. The process id in the folder's
        // name keeps simultaneous runs apart.
        using (GameHost host = new(typeof(WidgetsScene).Assembly, folder, TimeProvider.System))
        {
            host.OnError += static (what, error) => Console.Error.WriteLine($"{what} {error}");
            host.Assets.AddClasses(typeof(PopUp).Assembly);
            host.Assets.AddClasses(typeof(Samples).Assembly);
            host.App.WindowSize = new Vector2(540f, 960f);
            host.Run("Widgets");
        }

        Directory.Delete(folder, recursive: true);
    }
}
