namespace Kestrane.Engine;

/// <summary>Small things to remember on this device. Written when saved and at the end.</summary>
public sealed class Preferences
{
    public bool Has(string key) => throw null!;
    public int GetInt(string key, int fallback = 0) => throw null!;
    public string GetText(string key, string fallback = "") => throw null!;
    public void SetInt(string key, int value) { }
    public void SetText(string key, string value) { }
    public void Delete(string key) { }
    public void Save() { }
}
