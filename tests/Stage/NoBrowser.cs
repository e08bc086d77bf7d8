using Kestrane.Platform;

namespace Kestrane.Stage;

/// <summary>Ignores links, because simulated players sometimes press them.</summary>
internal sealed class NoBrowser : ILinks
{
    public bool Open(Uri address) => true;
}
