using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>The presents of a home screen's widget, where the server has some.</summary>
internal sealed class WidgetDeepLinkManager(
    Client client, Player player, Catalog catalog, TitleData titleData, PrizeManager prizeManager, GameHost host)
    : PresentLinks(client, player, prizeManager, host), IFeature
{
    private const string FEATURE_FLAG_ID = "apple_widget_deeplink";

    private bool enabled;

    public override DeeplinkType DeeplinkType => DeeplinkType.widget;

    void IFeature.Init() => enabled = titleData.GetDeserializedValue<WidgetDeepLinkFeatureFlagConfig>(FEATURE_FLAG_ID)?.enabled == true;

    public override bool IsTokenValid() => enabled && base.IsTokenValid();

    protected override CatalogItem FindPresent(DeeplinkData link) =>
        link.bundle_set is { } present ? catalog.GetValidPrize(present)
            : throw new InvalidOperationException($"The link {link.id} says nothing of its present");
}

internal sealed record WidgetDeepLinkFeatureFlagConfig(bool enabled = false);
