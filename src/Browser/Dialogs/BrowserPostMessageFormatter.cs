using Jorn.Serialization;

namespace Browser.Ng;

public interface IBrowserPostMessageFormatter
{
    string Format(object? data);
}

/// <summary>Converts messages for a page to text. Strings are sent as they are.</summary>
public class BrowserPostMessageFormatter(IDtoFormatter formatter) : IBrowserPostMessageFormatter
{
    public string Format(object? data) => data as string ?? formatter.Serialize(data);
}
