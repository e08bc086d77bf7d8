namespace Vantry;

public sealed class ConsoleTarget(IFormatter? formatter = null) : Target(formatter)
{
    public override void Write(string content) => Console.Write(content);
}

/// <summary>Writes to the console, with warnings and errors in colour.</summary>
public sealed class ColoredConsoleTarget(IFormatter? formatter = null) : Target(formatter)
{
    private static readonly Lock console = new();

    public override void Write(Entry entry, IFormatter formatter)
    {
        string content = (Formatter ?? formatter).Format(entry);
        lock (console)
        {
            ConsoleColor before = Console.ForegroundColor;
            Console.ForegroundColor = entry.Level switch
            {
                LogLevel.Warn => ConsoleColor.DarkYellow,
                LogLevel.Error => ConsoleColor.Red,
                LogLevel.Fatal => ConsoleColor.Magenta,
                _ => before
            };
            Console.Write(content);
            Console.ForegroundColor = before;
        }
    }

    public override void Write(string content) => throw new NotImplementedException("A text alone has no colour.");
}
