namespace Brumedo.Ludix.Browser.Desktop;

/// <summary>The folders in which browsers keep their data while a page is open.</summary>
internal static class BrowserProfile
{
    private const string PREFIX = "browser-";

    /// <summary>The length of the names that <see cref="Path.GetRandomFileName"/> makes, which profiles of earlier versions have.</summary>
    private const int OLD_LENGTH = 12;

    public static string NewPath(string folder) => Path.Combine(folder, $"{PREFIX}{Guid.NewGuid()}");

    /// <summary>Deletes the profiles that earlier runs have left. What else is in the folder may be the player's own.</summary>
    public static void DeleteAll(string folder)
    {
        if (!Directory.Exists(folder))
            return;

        foreach (DirectoryInfo left in new DirectoryInfo(folder).GetDirectories().Where(IsProfile))
            left.Delete(recursive: true);
    }

    private static bool IsProfile(DirectoryInfo found)
    {
        if (found.LinkTarget != null)
            return false;

        // Other folders may have names like the old ones, such as "pictures.old", but no browser's data.
        return found.Name.StartsWith(PREFIX, StringComparison.Ordinal) ? Guid.TryParse(found.Name.AsSpan(PREFIX.Length), out _)
            : found.Name.Length == OLD_LENGTH && File.Exists(Path.Combine(found.FullName, "Local State"));
    }
}
