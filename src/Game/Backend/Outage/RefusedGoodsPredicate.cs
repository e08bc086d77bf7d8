using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>At the last start something was still on its way, or waited for the connection, and the server has refused it since.</summary>
[Follows(EventType.AppLoad)]
public sealed class RefusedGoodsPredicate(Client client, Router router) : PredicateRender
{
    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) =>
        Task.FromResult(client.HasRefusedGoods ? 1 : 0);

    public override async Task<PopUp?> Render(EventType eventsType)
    {
        client.HasRefusedGoods = false;
        return await router.popUps.FindAsync(RefusedGoodsLayout.ID);
    }
}
