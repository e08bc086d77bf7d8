using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The unlock bar leads to the first of these events.</summary>
public abstract partial class PinataManager : IUnlockableManager
{
    public UnlockId UnlockId => UnlockId.Pinata;
    public string UnlockPlayerPrefsKey => "pinata_unlocked";

    public Task Unlock() => OpenBadge();
}
