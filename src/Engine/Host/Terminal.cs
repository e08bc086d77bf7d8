namespace Kestrane.Engine;

/// <summary>The terminal from which the game was started. A player may have none, or let a file take its place.</summary>
internal static class Terminal
{
    /// <summary>Never throws: the file may be on a full disk.</summary>
    public static void Write(string text)
    {
        try
        {
            Console.Error.WriteLine(text);
        }
        catch (IOException)
        {
            // There is no other place that could take the text.
        }
    }
}
