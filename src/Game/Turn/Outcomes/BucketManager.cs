using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Knows what the next pillars reveal. The server decides it, in advance.</summary>
public sealed class BucketManager
{
    private readonly Bucket bucket;
    private readonly Collectables collectables;
    private readonly GameHost host;

    /// <summary>The next outcomes; some may still be loading.</summary>
    private readonly Queue<Task<IBucketItem>> nextItems = [];
    private readonly Queue<string> overrideItems = [];
    private IReadOnlyList<IOutcomeScript> scripts = [];
    private Task filling = Task.CompletedTask, turn = Task.CompletedTask;

    /// <summary>What the next pillar holds. Until a turn has revealed it, the server still has it ahead.</summary>
    private string? idOnPillar;

    /// <summary>Whether the first planned outcome lies on the next pillar already.</summary>
    private bool isFirstOnPillar;

    public BucketManager(Client client, Collectables collectables, string version, string bucketId, GameHost host)
    {
        this.collectables = collectables;
        this.host = host;
        bucket = new Bucket(bucketId, version, client);
        AddProvider(collectables);
    }

    public void AddProvider(IBucketItemProvider provider) => bucket.AddProvider(provider);

    /// <summary>Scripts that replace the server's outcomes. The first one that is running decides.</summary>
    public void SetScripts(IReadOnlyList<IOutcomeScript> scripts) => this.scripts = scripts;

    /// <summary>Throws if there is no default outcome, which must be available at any time.</summary>
    public async Task Init()
    {
        await bucket.Init();
        _ = GetDefaultBucketItem();
        await Reset();
    }

    /// <summary>Reads the planned outcomes again from the server. Calls during a running reset share its task.</summary>
    public Task Reset() => filling.IsCompleted ? filling = Fill() : filling;

    /// <summary>Ends when no answer is on its way that would replace the outcomes, whether it came or not.</summary>
    public async Task WaitForReset() => await filling.WhenOver();

    /// <summary>
    /// For the next pillar, also in place of what it holds. Never waits: what isn't ready yet is for the pillar after it.
    /// </summary>
    public IBucketItem GetNextItem()
    {
        isFirstOnPillar = false;
        idOnPillar = null;
        if (scripts.Select(script => script.GetNextItem()).FirstOrDefault(scripted => scripted != null) is { } next)
            return next;

        IBucketItem? item = TakeReadyItem();
        idOnPillar = item?.Id;
        return item != null && item.IsAvailable() ? item : GetDefaultBucketItem();
    }

    /// <summary>A turn's call is on its way. Outcomes that are asked for now have to be those after it.</summary>
    public void Follow(Task turn) => this.turn = turn;

    /// <summary>A turn has revealed what its pillar held.</summary>
    public void Reveal()
    {
        if (isFirstOnPillar)
            nextItems.Dequeue();

        (idOnPillar, isFirstOnPillar) = (null, false);
    }

    /// <summary>Adds outcomes behind those ahead.</summary>
    public void SetNextItem(IEnumerable<BucketResult> items)
    {
        foreach (Task<IBucketItem> item in bucket.ConvertBucketResultToBucketItems(items))
            nextItems.Enqueue(item);
    }

    public void ReplaceNextItems(IEnumerable<BucketResult> items)
    {
        nextItems.Clear();
        isFirstOnPillar = false;
        SetNextItem(items);
    }

    /// <summary>Sets outcomes that are replaced by the default one, in this order.</summary>
    public void SetOverrides(IEnumerable<string>? items)
    {
        foreach (string item in items ?? [])
            overrideItems.Enqueue(item);
    }

    /// <summary>Whether the outcome gives way now. Only the first one that has to is asked for, and then it is done.</summary>
    public bool HasOverride(string collectableId)
    {
        if (!overrideItems.TryPeek(out string? first) || first != collectableId)
            return false;

        overrideItems.Dequeue();
        return true;
    }

    public Collectable GetDefaultBucketItem() => collectables.ById(bucket.DefaultItems[0])
        ?? throw new InvalidOperationException($"The default outcome {bucket.DefaultItems[0]} isn't in the catalog.");

    private async Task Fill()
    {
        await turn.WhenOver();
        List<BucketResult> ahead = await bucket.GetRandom();
        int place = ahead.FindIndex(outcome => outcome.id == idOnPillar);

        // Pillars have shown the default outcome for those before it, and the turn that reveals it takes them away.
        if (place > 0 && !bucket.DefaultItems.Contains(idOnPillar))
            ahead.RemoveRange(0, place);
        ReplaceNextItems(ahead);
        isFirstOnPillar = ahead is [{ } first, ..] && first.id == idOnPillar;
    }

    private IBucketItem? TakeReadyItem()
    {
        if (nextItems.TryPeek(out Task<IBucketItem>? first) && first.IsCompleted)
        {
            nextItems.Dequeue();
            if (first.IsCompletedSuccessfully)
                return first.GetAwaiter().GetResult();

            // Using the next outcome instead would put the game out of step with the server.
            host.Report("An outcome couldn't be made, so its pillar holds nothing", first.Exception);
            return null;
        }

        if (nextItems.Count == 0)
            Reset().Forget("Asking for more outcomes");

        return null;
    }
}
