using Kestrane.Platform;

namespace Kestrane.Stage;

/// <summary>Players open pages now and then. Nobody who runs them wants to read those.</summary>
internal sealed class NoBrowser : ILinks
{
    public bool Open(Uri address) => true;
}
