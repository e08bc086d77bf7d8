namespace Kestrane.Tolvik;

public sealed partial class Client
{
    /// <summary>Tells the server that the player has bought everything in the market.</summary>
    public Task CompleteMes(string variant) => Report(
        "CompleteMes_failed", () => CallProcedure("CompleteMes", new { liveopsId = variant }), details: $" | variant: {variant}");
}
