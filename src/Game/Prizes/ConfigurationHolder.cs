/*
 * Looks the path up among the names of the known Configuration assets and loads that asset in the
 * constructor; an unknown path leaves a note with the host and loads the default instead.
 */
namespace Kestrane.Tarnhold;

/// <summary>Finds an event's <see cref="Configuration"/> once.</summary>
public sealed class ConfigurationHolder
{
    private const string defaultPath = "DefaultConfig";

    public ConfigurationHolder(string path, GameHost host)
    {
        if (!host.Assets.NamesOf<Configuration>().Contains(path))
        {
            host.Note($"there is no file in {path}. loading default");
            path = defaultPath;
        }

        Config = host.Assets.Load<Configuration>(path).Result!;
    }

    public Configuration Config { get; }
}
