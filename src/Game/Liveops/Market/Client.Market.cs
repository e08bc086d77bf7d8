namespace Kestrane.Tolvik;

/// <summary>Weekend markets.</summary>
public sealed partial class Client
{
    /// <summary>The player has bought everything there.</summary>
    public Task CompleteMes(string variant) => Report(
        "CompleteMes_failed", () => CallProcedure("CompleteMes", new { liveopsId = variant }), details: $" | variant: {variant}");
}
