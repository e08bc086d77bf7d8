using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>
/// At the last start something was still on its way, or waited for the connection. The server has refused it since, or nobody knows any more what came
/// of it.
/// </summary>
[Follows(EventType.AppLoad)]
public sealed class RefusedGoodsPredicate(Client client, Router router) : PredicateRender
{
    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) =>
        Task.FromResult((client.HasRefusedGoods ? 1 : 0) + (client.HasUnknownEnds ? 1 : 0));

    public override async Task<PopUp?> Render(EventType eventsType)
    {
        bool isRefused = client.HasRefusedGoods;
        if (isRefused)
            client.HasRefusedGoods = false;
        else
            client.ForgetUnknownEnds();
        return await router.popUps.FindAsync(isRefused ? RefusedGoodsLayout.ID : UnknownEndLayout.ID);
    }
}
