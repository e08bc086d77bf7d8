using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Explains in the store which cards a pack can contain.</summary>
internal sealed class PackInfo(ShopManager shop, Client client, ILinks links) : IFeature, IDisposable
{
    private Popups popups = null!;

    public void OnSceneLoaded(Router router)
    {
        popups = router.popUps;
        shop.OnStoreItemInfoTapped += OnStoreItemInfoTapped;
    }

    public void Dispose() => shop.OnStoreItemInfoTapped -= OnStoreItemInfoTapped;

    private void OnStoreItemInfoTapped(string popupId, CatalogItem item) => Explain(popupId).Forget("Explaining goods of the store");

    private async Task Explain(string popupId)
    {
        if (await popups.FindAsync(popupId) is not { } popup || popups.OpenPopups.Contains(popup))
            return;

        if (popup is ButtonPopUp info)
            info.WhileOpen(info.OnButtonClicked, ShowOdds);
        await popups.Open(popup);
    }

    private void ShowOdds() => links.ShowCardOdds(client, popups);
}
