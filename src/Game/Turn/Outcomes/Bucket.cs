using Kestrane.Rules;

namespace Kestrane.Tolvik;

/// <summary>Reads outcomes from the server, and creates them with the provider of their type.</summary>
public sealed class Bucket
{
    private readonly string id;
    private readonly string version;
    private readonly Client client;
    private readonly Dictionary<string, IBucketItemProvider> providers = [];

    public Bucket(string id, string version, Client client)
    {
        this.id = id;
        this.version = version;
        this.client = client;
    }

    /// <summary>The ids of the outcomes for pillars when no other outcome is ready.</summary>
    public IReadOnlyList<string> DefaultItems { get; private set; } = [OutcomeIds.DEFAULT];

    public void AddProvider(IBucketItemProvider provider)
    {
        foreach (string type in provider.ItemTypes)
            providers.Add(type, provider);
    }

    public async Task Init() => DefaultItems = await client.GetBucketDefaults(id, version);

    /// <summary>Returns the outcomes that the server has planned next.</summary>
    public Task<List<BucketResult>> GetRandom() => client.GetFromBucket(id, version);

    /// <summary>Starts to create all outcomes. One of an unknown type keeps its place in the queue as a failed task.</summary>
    public Queue<Task<IBucketItem>> ConvertBucketResultToBucketItems(IEnumerable<BucketResult> items)
    {
        var outcomes = new Queue<Task<IBucketItem>>();
        foreach (BucketResult item in items)
        {
            outcomes.Enqueue(providers.TryGetValue(item.type, out IBucketItemProvider? provider)
                ? provider.GetById(item.id)
                : Task.FromException<IBucketItem>(new KeyNotFoundException($"The outcome {item.id} has the unknown type {item.type}.")));
        }

        return outcomes;
    }
}
