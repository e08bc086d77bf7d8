using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Links whose present any player can collect once. If the game ends before that, the link is tried again at the next start.</summary>
internal sealed class RewardLinkManager(Client client, Player player, Catalog catalog, PrizeManager prizeManager, GameHost host)
    : PresentLinks(client, player, prizeManager, host), IFeature
{
    private const string RESOLVED_TOKEN_PREFS_KEY = "RewardLinkManager_ResolvedToken";

    private string remembered = "";

    public override DeeplinkType DeeplinkType => DeeplinkType.reward;

    string IFeature.InitPhase => "rewardLinkManager.Init";

    void IFeature.Init()
    {
        if (ResolvedToken.Length > 0)
            return;

        ResolvedToken = remembered = Host.Preferences.GetText(RESOLVED_TOKEN_PREFS_KEY);
        Host.Preferences.Delete(RESOLVED_TOKEN_PREFS_KEY);
    }

    public override void StoreToken(string token)
    {
        remembered = "";
        Host.Preferences.SetText(RESOLVED_TOKEN_PREFS_KEY, token);
        base.StoreToken(token);
    }

    /// <summary>Stores a link that the player hasn't opened. If it has expired, no popup says so.</summary>
    public void Bring(string token)
    {
        StoreToken(token);
        remembered = token;
    }

    protected override CatalogItem FindPresent(DeeplinkData link) => link.bundle_set is { } contents ? catalog.GetValidPrize(contents)
        : catalog.FindPrize(link.prize_bundle_id) ?? throw new InvalidOperationException($"\"{link.prize_bundle_id}\" isn't in the catalog");

    protected override bool IsForgotten(string token) => token == remembered;

    protected override void Forget(string token)
    {
        base.Forget(token);
        if (Host.Preferences.GetText(RESOLVED_TOKEN_PREFS_KEY) == token)
            Host.Preferences.Delete(RESOLVED_TOKEN_PREFS_KEY);
    }
}
