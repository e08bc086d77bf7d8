using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Links that bring a present. The server gives it, once; here the player collects it, or hears that it is gone.</summary>
internal abstract class PresentLinks(Client client, Player player, PrizeManager prizeManager, GameHost host) : IFeature, IDeepLinkHandler
{
    private const string DEEP_LINK_COLLECT_POPUP_ID = "deeplinkCollectPopup", DEEP_LINK_EXPIRED_POPUP_ID = "deeplinkExpired";

    private Popups popUps = null!;

    public abstract DeeplinkType DeeplinkType { get; }
    protected GameHost Host => host;
    protected string PlayerId => player.GetPlayFabId();

    /// <summary>Empty when there is none.</summary>
    protected string ResolvedToken { get; set; } = "";

    public void OnSceneLoaded(Router router) => popUps = router.popUps;

    public virtual void StoreToken(string token)
    {
        ResolvedToken = token;
        Report("game_open_with_deeplink", token, $"{DeeplinkType}_link");
    }

    public virtual bool IsTokenValid() => ResolvedToken.Length > 0;

    public async Task ShowPopupAsync()
    {
        // Another link may come meanwhile, which has its own turn.
        string token = ResolvedToken;
        Dictionary<string, long> bankWhenPaid = player.virtualCurrency;
        DeeplinkData? link = null;
        bool isAnswered = true;
        try
        {
            link = await client.GrantDeeplink(token, $"{DeeplinkType}");
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            isAnswered = false;
            host.Note($"What the link {token} brings can't be had: {failure.Message}");
        }

        if (link != null || !isAnswered)
            Claim();

        if (link is { is_available: true })
            await ShowPresent(link, bankWhenPaid);
        else if (isAnswered && IsForgotten(token))
            Forget(token);
        else
        {
            Report("deeplink_popup_opened", token, "reward_link_expired", link);
            await popUps.Open(DEEP_LINK_EXPIRED_POPUP_ID);
        }
    }

    /// <summary>What the catalog has for it.</summary>
    protected abstract CatalogItem FindPresent(DeeplinkData link);

    /// <summary>The server has been asked for the present, and knows the link.</summary>
    protected virtual void Claim() { }

    /// <summary>It has brought its present, or never will.</summary>
    protected virtual void Forget(string token)
    {
        if (ResolvedToken == token)
            ResolvedToken = "";
    }

    /// <summary>The player doesn't remember that link: that it is too late would only puzzle her.</summary>
    protected virtual bool IsForgotten(string token) => false;

    private async Task ShowPresent(DeeplinkData link, Dictionary<string, long> bankWhenPaid)
    {
        CatalogItem present = FindPresent(link);
        Dictionary<string, object?> prizes = present.ResolvePrizes(link.vcmultipliers_id, player.GetLevel(), 1);
        RewardClaimPopup popup = await popUps.FindOrThrow<RewardClaimPopup>(DEEP_LINK_COLLECT_POPUP_ID);
        await popup.Render(prizes, dynamicImages: link.images);
        Report("deeplink_popup_opened", link.token, $"{DeeplinkType}_link", link, prizes);
        popup.OnceClosed(() => Give().Forget("Giving what a link has brought"));
        await popUps.Open(popup);

        async Task Give()
        {
            Forget(link.token);
            await prizeManager.GrantPrizes(present, link.vcmultipliers_id, RewardGainSource.None);
            await prizeManager.CheckBank(bankWhenPaid);
        }
    }

    private static void Report(
        string name, string token, string source, DeeplinkData? link = null, IReadOnlyDictionary<string, object?>? prizes = null) => Send(
            "deeplinks", name, ("token", token), ("source", source), ("expiration_time", link?.end_time ?? ""), ("link_name", link?.id ?? ""),
            ("reward", prizes == null ? "" : RewardsJson.ConvertToRewardsJson(PrizeManager.CreatePrizeDictionary(prizes, setValue: true, includeGiftPrizes: true))));
}
