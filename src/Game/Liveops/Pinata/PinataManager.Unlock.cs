/*
 * Lets an unlock open the badge; all derived events share one id and key.
 */
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

public abstract partial class PinataManager : IUnlockableManager
{
    public UnlockId UnlockId => UnlockId.Pinata;
    public string UnlockPlayerPrefsKey => "pinata_unlocked";

    public Task Unlock() => OpenBadge();
}
