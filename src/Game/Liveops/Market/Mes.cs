namespace Kestrane.Tolvik;

/// <summary>A weekend's market.</summary>
public sealed class Mes : LiveopsEvent<Mes>
{
    private Client client = null!;

    /// <summary>Everything has been bought.</summary>
    public bool IsCompleted { get; private set; }

    public async Task CompleteMes()
    {
        await client.CompleteMes(LiveopsId);
        IsCompleted = true;
    }

    protected override Task<DateTime?> Init(Client client, string res, Catalog catalog, LiveopsConfig config)
    {
        Take(Json.Read<EventStructure<LiveopsStructure>>(res), config);
        this.client = client;
        IsCompleted = config.isComplete ?? false;
        return Task.FromResult(config.serverTime);
    }
}
