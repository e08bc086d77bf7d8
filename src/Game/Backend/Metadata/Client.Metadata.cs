namespace Kestrane.Tolvik;

public sealed partial class Client
{
    public Task<GetStaticMetadata?> GetStaticMetadata() => CallForMuch<GetStaticMetadata>("GetStaticMetadata");

    public Task<GetMetadataOverrides?> GetMetadataOverrides() => CallForMuch<GetMetadataOverrides>("GetMetadataOverrides");

    /// <summary>For large replies, which are parsed outside the game's thread so that no frame is delayed.</summary>
    private Task<T?> CallForMuch<T>(string procedure) => Report(procedure + "_failed", async () =>
    {
        string reply = await AskProcedure(procedure, null);
        return await Outside(() => Task.FromResult(Json.Read<T>(reply)));
    });
}
