using System.Globalization;

namespace Kestrane.Tarnhold;

/// <summary>The command line's options.</summary>
internal sealed record GameOptions
{
    public const string USAGE =
        "furrowmint [--data DIR] [--size 540x960] [--content DIR] [--server URL --key-file FILE] [--link ADDRESS] [--dev level=13,CN=50000]";

    /// <summary>The folder for all of the game's data, including its own server's.</summary>
    public string DataFolder { get; private init; } = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Furrowmint");

    /// <summary>Null for a size that depends on the display.</summary>
    public Vector2? WindowSize { get; private init; }

    /// <summary>The content for the game's own server. Null for the content of the installation.</summary>
    public string? ContentFolder { get; private init; }

    /// <summary>The address of a shared server. Null when the game starts its own.</summary>
    public Uri? Server { get; private init; }

    /// <summary>Set by an environment variable, because other users of the computer can read the command line.</summary>
    public string ServerKey { get; private init; } = Environment.GetEnvironmentVariable("FURROWMINT_KEY") ?? "";

    /// <summary>The link with which the game was started, if any.</summary>
    public LinkAddress? Link { get; private init; }

    /// <summary>The orders from <c>--dev</c>; null for players.</summary>
    public DeveloperOrders? Orders { get; private init; }

    /// <summary>Throws a <see cref="FormatException"/> that names the option it can't read.</summary>
    public static GameOptions Read(string[] arguments)
    {
        var options = new GameOptions();
        for (int i = 0; i < arguments.Length; i += 2)
        {
            (string name, string? value) = (arguments[i], arguments.ElementAtOrDefault(i + 1));
            options = name switch
            {
                not ("--data" or "--size" or "--content" or "--server" or "--key" or "--key-file" or "--link" or "--dev") =>
                    throw new FormatException($"There is no option {name}."),
                _ when string.IsNullOrEmpty(value) => throw new FormatException($"{name} needs a value."),
                "--data" => options with { DataFolder = Path.GetFullPath(value) },
                "--content" => options with { ContentFolder = Path.GetFullPath(value) },
                "--size" => options with { WindowSize = ReadSize(value) },
                "--server" => options with { Server = ReadServer(value) },
                "--link" => options with { Link = ReadLink(value) },
                "--key-file" => options with { ServerKey = ReadKey(value) },
                "--dev" => options with { Orders = new DeveloperOrders(value) },
                _ => options with { ServerKey = value }
            };
        }

        return options;
    }

    private static Vector2 ReadSize(string text) =>
        text.Split('x') is [var width, var height]
        && int.TryParse(width, NumberStyles.None, CultureInfo.InvariantCulture, out int x)
        && int.TryParse(height, NumberStyles.None, CultureInfo.InvariantCulture, out int y)
            ? new Vector2(x, y) : throw new FormatException($"{text} is no size like 540x960.");

    private static string ReadKey(string file) =>
        File.Exists(file) && File.ReadAllText(file).Trim() is { Length: > 0 } key ? key : throw new FormatException($"There is no key in {file}.");

    private static LinkAddress ReadLink(string text) =>
        LinkAddress.Find(text) ?? throw new FormatException("That is no link like furrowmint://invite/12ab.");

    /// <summary>A server has no path: what follows its port would be left out, and another server asked.</summary>
    private static Uri ReadServer(string text) =>
        Uri.TryCreate(text, UriKind.Absolute, out Uri? address) && address is { Scheme: "http" or "https", PathAndQuery: "/", Fragment: "" }
            ? address : throw new FormatException($"{text} is no address like http://127.0.0.1:7350.");
}
