using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Holds the outcomes of the next pillars, which the server plans in advance.</summary>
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

    /// <summary>The outcome on the next pillar. The server lists it as planned until a turn has revealed it.</summary>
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
        try
        {
            await bucket.Init();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            host.Report("The server can't say what lies on pillars without an outcome, so it is the usual thing", failure);
        }

        _ = GetDefaultBucketItem();
        await Reset();
    }

    /// <summary>Reads the planned outcomes again from the server. Calls during a running reset share its task.</summary>
    public Task Reset() => filling.IsCompleted ? filling = Fill() : filling;

    /// <summary>Completes when no reset is running, even if the last one has failed.</summary>
    public async Task WaitForReset() => await filling.WhenOver();

    /// <summary>
    /// Returns the outcome for the next pillar, or a replacement for the current one. Never waits: an outcome that is still loading stays for the
    /// pillar after it.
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

    /// <summary>Remembers the call of the running turn. A reset waits for it, so that it reads the outcomes after that turn.</summary>
    public void Follow(Task turn) => this.turn = turn;

    /// <summary>Removes the outcome on the pillar from the planned ones, because a turn has revealed it.</summary>
    public void Reveal()
    {
        if (isFirstOnPillar)
            nextItems.Dequeue();

        (idOnPillar, isFirstOnPillar) = (null, false);
    }

    /// <summary>Appends planned outcomes.</summary>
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

    /// <summary>
    /// Returns whether the next override is for this outcome, and uses it up if so. The caller then shows the default outcome instead.
    /// </summary>
    public bool TakeOverride(string collectableId)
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

        // The pillars showed the default outcome instead of those before this one, and the turn that reveals it removes them on the server.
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
