/*
 * Builds a list of likely program paths for the current system and returns the first that exists.
 * The list is lazy where it is calculated, so the search stops at the first hit, and its order
 * decides which browser is preferred.
 */
namespace Brumedo.Ludix.Browser.Desktop;

/// <summary>Finds an installed browser that can run without a window.</summary>
public static class InstalledBrowser
{
    /// <summary>
    /// Program names to look for in the folders of PATH, the preferred ones first.
    /// </summary>
    private static readonly string[] names =
        ["google-chrome", "google-chrome-stable", "microsoft-edge", "chromium", "chromium-browser"];
    private static readonly string[] macPrograms =
    [
        "/Applications/Google Chrome.app/Contents/MacOS/Google Chrome",
        "/Applications/Microsoft Edge.app/Contents/MacOS/Microsoft Edge",
        "/Applications/Chromium.app/Contents/MacOS/Chromium",
    ];
    /// <summary>
    /// Relative to each of the folders that Candidates combines them with.
    /// </summary>
    private static readonly string[] windowsPrograms = [@"Microsoft\Edge\Application\msedge.exe", @"Google\Chrome\Application\chrome.exe"];

    /// <summary>Returns the path of its program; null if there is none.</summary>
    public static string? Find() => Candidates().FirstOrDefault(File.Exists);

    private static IEnumerable<string> Candidates()
    {
        if (OperatingSystem.IsMacOS())
            return macPrograms;
        // The folder varies slowest, so both programs are tried in one folder before the next.
        if (OperatingSystem.IsWindows())
            return from folder in (Environment.SpecialFolder[])
                   [Environment.SpecialFolder.ProgramFilesX86, Environment.SpecialFolder.ProgramFiles, Environment.SpecialFolder.LocalApplicationData]
                   from program in windowsPrograms
                   select Path.Combine(Environment.GetFolderPath(folder), program);

        string[] folders = (Environment.GetEnvironmentVariable("PATH") ?? "").Split(':', StringSplitOptions.RemoveEmptyEntries);
        // Here the name varies slowest: google-chrome in the last folder still comes before
        // chromium in the first.
        return from name in names from folder in folders select Path.Combine(folder, name);
    }
}
