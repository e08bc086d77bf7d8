using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// Looks after calls over which the server has failed: the player hears of what is still on its way, and the books are settled.
/// </summary>
public sealed class OpenEnds(Client client, ITurnManager turns) : IFeature, IDisposable
{
    private Router router = null!;

    public void OnSceneLoaded(Router router)
    {
        this.router = router;
        client.OnLeftOpen += Tell;
        client.OnClosed += turns.SettleSoon;
    }

    public void Dispose()
    {
        client.OnLeftOpen -= Tell;
        client.OnClosed -= turns.SettleSoon;
    }

    private void Tell(UnansweredCall call)
    {
        turns.SettleSoon();
        if (call.Goods != "")
            router.popUps.Open(OnItsWayLayout.ID).Forget("Telling that something is on its way");
    }
}
