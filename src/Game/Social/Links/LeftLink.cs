namespace Kestrane.Tarnhold;

/// <summary>
/// A link for a game that is already running. The second process leaves it as a file in the data folder, and the running game takes it from
/// there.
/// </summary>
internal static class LeftLink
{
    private const string FILE = "link.txt";

    public static void Leave(string dataFolder, LinkAddress link) => File.WriteAllText(Path.Combine(dataFolder, FILE), $"{link}");

    /// <summary>Reads and deletes the link. Null when there is none.</summary>
    public static LinkAddress? Take(GameHost host)
    {
        string file = Path.Combine(host.App.DataFolder, FILE);
        if (!File.Exists(file))
            return null;

        try
        {
            string text = File.ReadAllText(file);
            File.Delete(file);
            return LinkAddress.Find(text);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            host.Note($"A link that was left can't be read: {error.Message}");
            return null;
        }
    }
}
