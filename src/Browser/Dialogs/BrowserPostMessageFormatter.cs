using Jorn.Serialization;

namespace Browser.Ng;

public interface IBrowserPostMessageFormatter
{
    string Format(object? data);
}

/// <summary>Writes messages for a page. Text goes as it stands.</summary>
public class BrowserPostMessageFormatter(IDtoFormatter formatter) : IBrowserPostMessageFormatter
{
    public string Format(object? data) => data as string ?? formatter.Serialize(data);
}
