using System.Text;
using System.Text.Json;
using System.Text.RegularExpressions;
using Jorn.FileSystem;

namespace Kestrane.Engine;

/// <summary>
/// Small values remembered on this device. Written when saved, a few seconds after a change, and at the end. There are two files, so that nothing is
/// lost when one is damaged.
/// </summary>
public sealed partial class Preferences
{
    private const double SECONDS_BETWEEN_SAVES = 5d;

    private readonly string path, copy;
    private readonly Action<string, Exception?> report;

    /// <summary>Holds whole numbers and texts only.</summary>
    private readonly Dictionary<string, object> values = [];
    private volatile bool isChanged;
    private double lastStep;
    private Task writing = Task.CompletedTask;

    internal Preferences(string path, Action<string, Exception?> report)
    {
        this.path = path;
        this.report = report;
        copy = Path.ChangeExtension(path, ".copy.json");
        Load();
    }

    public bool Has(string key) => values.ContainsKey(key);
    public int GetInt(string key, int fallback = 0) => values.GetValueOrDefault(key) is int number ? number : fallback;
    public string GetText(string key, string fallback = "") => values.GetValueOrDefault(key) as string ?? fallback;
    public void SetInt(string key, int value) => Set(key, value);
    public void SetText(string key, string value) => Set(key, value);
    public void Delete(string key) => isChanged |= values.Remove(key);

    /// <summary>Deletes all values but these.</summary>
    public void KeepOnly(IEnumerable<string> keys)
    {
        foreach (string key in values.Keys.Except(keys).ToList())
            Delete(key);
    }

    /// <summary>Returns at once and writes in the background, because a disk can take longer than a frame.</summary>
    public void Save()
    {
        if (!isChanged)
            return;

        isChanged = false;
        byte[] content = ToJson();
        writing = writing.ContinueWith(_ => Write(content), TaskScheduler.Default).Unwrap();
    }

    /// <summary>Saves changes regularly, as the process may be killed without notice.</summary>
    internal void Step(double realTime)
    {
        if (realTime - lastStep < SECONDS_BETWEEN_SAVES)
            return;

        lastStep = realTime;
        Save();
    }

    /// <summary>Returns when everything saved is on the disk.</summary>
    internal void Finish() => writing.GetAwaiter().GetResult();

    private byte[] ToJson()
    {
        using MemoryStream content = new();
        using (Utf8JsonWriter writer = new(content, new JsonWriterOptions { Indented = true }))
        {
            writer.WriteStartObject();
            foreach ((string key, object value) in values)
            {
                if (value is int number)
                    writer.WriteNumber(key, number);
                else
                    writer.WriteString(key, (string)value);
            }

            writer.WriteEndObject();
        }

        return content.ToArray();
    }

    private async Task Write(byte[] content)
    {
        try
        {
            await PrivateFile.Write(path, content).ConfigureAwait(false);
            await PrivateFile.Write(copy, content).ConfigureAwait(false);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            isChanged = true;
            report("The preferences can't be saved; the last saved ones stay", error);
        }
    }

    private void Set(string key, object value)
    {
        isChanged |= !value.Equals(values.GetValueOrDefault(key));
        values[key] = value;
    }

    private void Load()
    {
        bool hasCopy = File.Exists(copy);
        if (File.Exists(path))
        {
            if (TryRead(path, out string problem))
            {
                isChanged = !hasCopy;
                return;
            }

            string aside = path + ".damaged";
            File.Move(path, aside, overwrite: true);
            if (hasCopy && TryRead(copy, out _))
            {
                report($"The preferences were damaged, and are taken from their copy; the old ones are in {aside}. {problem}", null);
            }
            else
            {
                ReadWhatIsWhole(aside);
                report($"The preferences were damaged, and {values.Count} of them can be read; the old ones are in {aside}. {problem}", null);
            }
        }
        else if (hasCopy && TryRead(copy, out _))
        {
            report("The preferences were gone, and are taken from their copy", null);
        }

        isChanged = values.Count > 0;
    }

    /// <summary>Reads the whole file or nothing.</summary>
    private bool TryRead(string file, out string problem)
    {
        try
        {
            Read(File.ReadAllBytes(file));
            problem = "";
            return true;
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException or FormatException or IOException)
        {
            values.Clear();
            problem = error.Message;
            return false;
        }
    }

    private void Read(ReadOnlyMemory<byte> json)
    {
        using JsonDocument document = JsonDocument.Parse(json);
        foreach (JsonProperty property in document.RootElement.EnumerateObject())
        {
            if (property.Value.ValueKind == JsonValueKind.String)
                values[property.Name] = property.Value.GetString()!;
            else
                values[property.Name] = property.Value.GetInt32();
        }
    }

    private void ReadWhatIsWhole(string file)
    {
        try
        {
            foreach (Match entry in WholeEntry.Matches(File.ReadAllText(file)))
            {
                try
                {
                    Read(Encoding.UTF8.GetBytes($"{{{entry.Groups["entry"].Value}}}"));
                }
                catch (Exception error) when (error is JsonException or InvalidOperationException or FormatException)
                {
                    // This entry is damaged; the others may still be whole.
                }
            }
        }
        catch (IOException)
        {
            // The disk can't read the file. The caller reports that nothing could be read.
        }
    }

    /// <summary>
    /// Matches a name with its text or number, up to the separator. Quotes within texts are escaped as numbers, so they can't match.
    /// </summary>
    [GeneratedRegex("""(?<entry>"[^"\\\uFFFD]+"\s*:\s*("([^"\\\uFFFD]|\\.)*"|-?\d+))\s*[,}]""")]
    private static partial Regex WholeEntry { get; }
}
