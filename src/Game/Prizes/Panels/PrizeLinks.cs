using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Opens the pages to which tooltips of prizes lead. The server's own may be named without its address.</summary>
internal sealed class PrizeLinks(Client client, ILinks links, GameHost host) : IFeature, IDisposable
{
    public void OnSceneLoaded(Router router) => PrizeTooltip.OnLink(host).Add(Open);

    public void Dispose() => PrizeTooltip.OnLink(host).Remove(Open);

    private void Open(string address)
    {
        if (Uri.TryCreate(client.Address, address, out Uri? page))
            links.OpenURL(page.AbsoluteUri);
    }
}
