using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Links that bring a present. The server grants it once; the game shows it, or tells the player that the link has expired.</summary>
internal abstract class PresentLinks(Client client, Player player, PrizeManager prizeManager, GameHost host) : IFeature, IDeepLinkHandler
{
    private const string DEEP_LINK_COLLECT_POPUP_ID = "deeplinkCollectPopup", DEEP_LINK_EXPIRED_POPUP_ID = "deeplinkExpired";

    private Popups popUps = null!;

    public abstract DeeplinkType DeeplinkType { get; }
    protected GameHost Host => host;
    protected string PlayerId => player.GetPlayFabId();

    /// <summary>The token of the last link. Empty when there is none.</summary>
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
        // Another link may replace the token during the request.
        string token = ResolvedToken;
        Dictionary<string, long> bankWhenPaid = player.virtualCurrency;
        DeeplinkData? link = null;
        bool isAnswered = true, isOnItsWay = false, isSecondTry = client.IsOnItsWay(token);
        try
        {
            link = await client.GrantDeeplink(token, $"{DeeplinkType}");
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            isAnswered = false;
            isOnItsWay = failure is TolvikException { error: TolvikErrorCode.Unanswered };
            host.Note($"The present of the link {token} couldn't be loaded: {failure.Message}");
        }

        if (link != null || !isAnswered)
            Claim();

        // A note says so.
        if (isOnItsWay)
            return;

        if (link is { is_available: true })
            await ShowPresent(link, isSecondTry, bankWhenPaid);
        else if (isAnswered && IsForgotten(token))
            Forget(token);
        else
        {
            Report("deeplink_popup_opened", token, "reward_link_expired", link);
            PopUp note = await popUps.FindOrThrow<PopUp>(DEEP_LINK_EXPIRED_POPUP_ID);
            note.bodyTextHolder!.Render(isAnswered ? PresentGoneLayout.GONE : PresentGoneLayout.LATER);
            await popUps.Open(note);
        }
    }

    protected abstract CatalogItem FindPresent(DeeplinkData link);

    /// <summary>Called when the server knows the link, or when the request has failed.</summary>
    protected virtual void Claim() { }

    /// <summary>Called when the present was collected, or the link has turned out to be expired.</summary>
    protected virtual void Forget(string token)
    {
        if (ResolvedToken == token)
            ResolvedToken = "";
    }

    /// <summary>True for links that the player doesn't remember opening. If such a link has expired, no popup says so.</summary>
    protected virtual bool IsForgotten(string token) => false;

    private async Task ShowPresent(DeeplinkData link, bool isSecondTry, Dictionary<string, long> bankWhenPaid)
    {
        CatalogItem present = FindPresent(link);
        Dictionary<string, object?> prizes = present.ResolvePrizes(link.vcmultipliers_id, player.GetLevel(), 1);
        RewardClaimPopup popup = await popUps.FindOrThrow<RewardClaimPopup>(DEEP_LINK_COLLECT_POPUP_ID);
        await popup.Render(prizes, dynamicImages: link.images);
        Report("deeplink_popup_opened", link.token, $"{DeeplinkType}_link", link, prizes);
        popup.OnceClosed(() => Give().Forget("Granting the present of a link"));
        await popUps.Open(popup);

        async Task Give()
        {
            Forget(link.token);
            if (isSecondTry)
                await prizeManager.HoldBack(present.GetVcsPrizes(link.vcmultipliers_id, player.GetLevel(), 1));
            await prizeManager.GrantPrizes(present, link.vcmultipliers_id, RewardGainSource.None);
            await prizeManager.CheckBank(bankWhenPaid);
        }
    }

    private static void Report(
        string name, string token, string source, DeeplinkData? link = null, IReadOnlyDictionary<string, object?>? prizes = null) => Send(
            "deeplinks", name, ("token", token), ("source", source), ("expiration_time", link?.end_time ?? ""), ("link_name", link?.id ?? ""),
            ("reward", prizes == null
                ? "" : RewardsJson.ConvertToRewardsJson(PrizeManager.CreatePrizeDictionary(prizes, setValue: true, includeGiftPrizes: true))));
}
