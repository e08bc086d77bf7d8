namespace Kestrane.Ombrix;

/// <summary>Leads to a web page.</summary>
public sealed class RedirectButton : Interactable
{
    [SceneData] internal string baseAddress = "";

    /// <summary>Goes along with the address.</summary>
    public Dictionary<string, string>? parameters;

    /// <summary>The player wants to see the page of that address.</summary>
    public readonly SceneEvent<string> OnRedirect = new();

    public override void Created()
    {
        base.Created();
        OnClick.Add(() => OnRedirect.Raise(parameters is { Count: > 0 }
            ? $"{baseAddress}?{string.Join('&', parameters.Select(pair => $"{pair.Key}={Uri.EscapeDataString(pair.Value)}"))}"
            : baseAddress));
    }
}
