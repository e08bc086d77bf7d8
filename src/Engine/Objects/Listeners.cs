namespace Kestrane.Engine;

/// <summary>
/// The listeners of a scene event. Every change replaces the array, so a loop over it isn't affected by listeners that come and go.
/// </summary>
internal struct Listeners
{
    private Delegate[]? listeners;

    /// <summary>How many of the listeners, counted from the first, were added by the layout; <see cref="Reset"/> keeps these.</summary>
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

    /// <summary>The log names no event: the exception's stack trace shows the listener.</summary>
    public static void Report(Exception failure)
    {
        const string WHAT = "A listener to an event failed";
        if (GameHost.Current is { } host)
            host.Report(WHAT, failure);
        else
            Terminal.Write($"{WHAT}: {failure}");
    }
}
