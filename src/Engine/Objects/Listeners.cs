namespace Kestrane.Engine;

/// <summary>Who listens to a scene event. The array changes as a whole, so whoever goes through it sees one moment.</summary>
internal struct Listeners
{
    private Delegate[]? listeners;

    /// <summary>How many of them, from the first on, were there when the layout was done.</summary>
    private int wired;

    public readonly Delegate[] Now => listeners ?? [];

    public void Add(Delegate listener)
    {
        listeners = [.. Now, listener];
        if (GameHost.Current is { Builds.IsBuilding: true })
            wired = listeners.Length;
    }

    public void Remove(Delegate listener)
    {
        wired -= Now.Take(wired).Count(known => known == listener);
        listeners = [.. Now.Where(known => known != listener)];
    }

    public void Reset() => listeners = Now[..wired];

    /// <summary>Where it happened stands in the failure itself.</summary>
    public static void Report(Exception failure)
    {
        const string WHAT = "A listener to an event failed";
        if (GameHost.Current is { } host)
            host.Report(WHAT, failure);
        else
            Console.Error.WriteLine($"{WHAT}: {failure}");
    }
}
