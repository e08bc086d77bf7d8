using Kestrane.Platform;

namespace Kestrane.Stage;

/// <summary>Ignores links, because the tests' players open pages now and then.</summary>
internal sealed class NoBrowser : ILinks
{
    public bool Open(Uri address) => true;
}
