/*
 * Handles links of the type widget, whose presents the inherited code requests, shows and grants.
 * Init gives the home screen's widget the player's id and reads the feature flag, and until then
 * no stored link counts as valid. Messages to the widget go through Tell.
 */
using Kestrane.Platform;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

internal sealed class WidgetDeepLinkManager(
    Client client, Player player, Catalog catalog, TitleData titleData, PrizeManager prizeManager, PlatformServices platform, GameHost host)
    : PresentLinks(client, player, prizeManager, host), IFeature
{
    private const string FEATURE_FLAG_ID = "apple_widget_deeplink";

    private bool enabled;

    public override DeeplinkType DeeplinkType => DeeplinkType.widget;

    string IFeature.InitPhase => "widgetLinkManager.Init";

    void IFeature.Init()
    {
        Tell(widget => widget.SetUser(PlayerId));
        // A missing flag counts as off.
        enabled = titleData.GetDeserializedValue<WidgetDeepLinkFeatureFlagConfig>(FEATURE_FLAG_ID)?.enabled == true;
    }

    /// <summary>
    /// A token stored before Init is kept, and becomes valid once the flag has been read as on.
    /// </summary>
    public override bool IsTokenValid() => enabled && base.IsTokenValid();

    protected override void Claim() => Tell(widget => widget.ClaimReward());

    /// <summary>
    /// Unlike reward links, there is no fallback to the catalog id: without a bundle set this
    /// throws.
    /// </summary>
    protected override CatalogItem FindPresent(DeeplinkData link) =>
        link.bundle_set is { } present ? catalog.GetValidPrize(present)
            : throw new InvalidOperationException($"The link {link.id} has no present");

    /// <summary>An error in the widget must not keep the player from the present.</summary>
    private void Tell(Action<IHomeWidget> tell)
    {
        try
        {
            if (platform.HomeWidget is { } widget)
                tell(widget);
        }
        catch (Exception failure)
        {
            Host.Report("Updating the home screen's widget", failure);
        }
    }
}

internal sealed record WidgetDeepLinkFeatureFlagConfig(bool enabled = false);
