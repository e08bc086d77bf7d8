namespace Vantry;

/// <summary>Turns an entry into text.</summary>
public interface IFormatter
{
    string Format(Entry entry);
}

public sealed class NullFormatter : IFormatter
{
    public string Format(Entry entry) => "";
}
