using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The unlock bar leads to the contests.</summary>
public abstract partial class TournamentManager : IUnlockableManager
{
    public UnlockId UnlockId => UnlockId.Tournament;
    public string UnlockPlayerPrefsKey => "tournament_unlocked";

    public Task Unlock() => OpenBadge();
}
