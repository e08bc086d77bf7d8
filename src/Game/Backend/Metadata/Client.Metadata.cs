namespace Kestrane.Tolvik;

public sealed partial class Client
{
    public Task<GetStaticMetadata?> GetStaticMetadata() => CallForMuch<GetStaticMetadata>("GetStaticMetadata");

    public Task<GetMetadataOverrides?> GetMetadataOverrides() => CallForMuch<GetMetadataOverrides>("GetMetadataOverrides");

    /// <summary>Asks for a large reply, and parses it outside the game's thread so that no frame is delayed.</summary>
    private Task<T?> CallForMuch<T>(string procedure) => Report(procedure + "_failed", async () =>
    {
        string reply = await AskProcedure(procedure, null);
        return await Outside(() => Task.FromResult(Json.Read<T>(reply)));
    });
}
