using System.Text.Json;

namespace Kestrane.Engine;

/// <summary>Small things to remember on this device. Written when saved and at the end.</summary>
public sealed class Preferences
{
    private static readonly JsonSerializerOptions readable = new() { WriteIndented = true };

    private readonly string path;
    private readonly Action<string, Exception?> report;

    /// <summary>Whole numbers and texts.</summary>
    private readonly Dictionary<string, object> values = [];
    private volatile bool isChanged;
    private Task writing = Task.CompletedTask;

    internal Preferences(string path, Action<string, Exception?> report)
    {
        this.path = path;
        this.report = report;
        if (File.Exists(path))
            Read();
    }

    public bool Has(string key) => values.ContainsKey(key);
    public int GetInt(string key, int fallback = 0) => values.GetValueOrDefault(key) is int number ? number : fallback;
    public string GetText(string key, string fallback = "") => values.GetValueOrDefault(key) as string ?? fallback;
    public void SetInt(string key, int value) => Set(key, value);
    public void SetText(string key, string value) => Set(key, value);
    public void Delete(string key) => isChanged |= values.Remove(key);

    /// <summary>Doesn't wait for the disk: that can take longer than a frame.</summary>
    public void Save()
    {
        if (!isChanged)
            return;

        isChanged = false;
        byte[] content = JsonSerializer.SerializeToUtf8Bytes(values, readable);
        writing = writing.ContinueWith(_ => Write(content), TaskScheduler.Default);
    }

    /// <summary>Returns when everything saved is on the disk.</summary>
    internal void Finish() => writing.GetAwaiter().GetResult();

    private void Write(byte[] content)
    {
        string beside = path + ".new";
        try
        {
            using (FileStream file = File.Create(beside))
            {
                file.Write(content);
                file.Flush(flushToDisk: true);
            }

            File.Move(beside, path, overwrite: true);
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

    private void Read()
    {
        try
        {
            using JsonDocument document = JsonDocument.Parse(File.ReadAllBytes(path));
            foreach (JsonProperty property in document.RootElement.EnumerateObject())
            {
                if (property.Value.ValueKind == JsonValueKind.String)
                    values[property.Name] = property.Value.GetString()!;
                else
                    values[property.Name] = property.Value.GetInt32();
            }
        }
        catch (Exception error) when (error is JsonException or InvalidOperationException or FormatException)
        {
            string aside = path + ".damaged";
            File.Move(path, aside, overwrite: true);
            values.Clear();
            report($"The preferences were damaged and start anew; the old ones are in {aside}. {error.Message}", null);
        }
    }
}
