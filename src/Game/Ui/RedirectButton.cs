namespace Kestrane.Ombrix;

public sealed class RedirectButton : Interactable
{
    [SceneData] internal string baseAddress = "";

    /// <summary>Added to the address as a query.</summary>
    public Dictionary<string, string>? parameters;

    public readonly SceneEvent<string> OnRedirect = new();

    public override void Created()
    {
        base.Created();
        OnClick.Add(() => OnRedirect.Raise(parameters is { Count: > 0 }
            ? $"{baseAddress}?{string.Join('&', parameters.Select(pair => $"{pair.Key}={Uri.EscapeDataString(pair.Value)}"))}"
            : baseAddress));
    }
}
