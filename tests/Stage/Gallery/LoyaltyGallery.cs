using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>The loyalty program's badge at several tiers, new, with notifications, and locked; and its banner in the store.</summary>
[Asset("loyalty", Label = "Gallery")]
internal sealed class LoyaltyGallery : CanvasLayout<KitMoment>
{
    protected override void Build(Rect root, KitMoment view)
    {
        Rect page = root.Fill().Background("sky").Column(gap: 60f);
        Rect row = page.Row(gap: 24f);
        LoyaltyBadge[] badges = [.. Enumerable.Range(0, 5).Select(_ => row.Add(new LoyaltyBadgeLayout()))];
        Interactable banner = page.Add(new LoyaltyStoreBannerLayout());
        view.show = async () =>
        {
            for (int i = 0; i < badges.Length; i++)
            {
                badges[i].SetImageTierLevel(i + 1);
                badges[i].counter!.SetValue(125 * i, 0);
                badges[i].SetNotification(i == 1 ? 2 : 0);
                badges[i].Lock(i == 4);
            }
            badges[0].StartFTUE();
            await banner.Clock.Delay(1f);
        };
    }
}
