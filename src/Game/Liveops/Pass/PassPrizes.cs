using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Hands out the prizes of a season, one handful after the other.</summary>
internal sealed class PassPrizes(EventFrame frame)
{
    public const string COLLECT_PRIZES_POPUP_ID = "collectPrizes_pass";
    private const string SOURCE = "seasonPass";

    /// <summary>True while the player collects prizes. They must not collect the same ones twice.</summary>
    public bool IsHandingOut { get; private set; }

    public CatalogItem Find(Reward reward) => frame.Catalog.GetValidPrize(reward.Bundle, reward.BackupBundle);

    public Dictionary<string, object?> Describe(List<CatalogItem> prizes, SeasonPass pass) => PrizeManager.CreatePrizesDictionary(
        prizes, frame.Player.GetLevel(), pass.GaeBase.VCMultipliersId, setValue: true, includeGiftPrizes: false);

    /// <summary>The currencies among the prizes.</summary>
    public Dictionary<string, long> Count(List<CatalogItem> prizes, SeasonPass pass) => prizes
        .SelectMany(prize => prize.GetVcsPrizes(pass.GaeBase.VCMultipliersId, frame.Player.GetLevel(), 1))
        .GroupBy(amount => amount.Key, amount => amount.Value).ToDictionary(currency => currency.Key, currency => currency.Sum());

    /// <summary>Ends when the player has taken the prizes.</summary>
    public Task Show(List<CatalogItem> prizes, SeasonPass pass, string header) =>
        frame.Router.popUps.Show<RewardClaimPopup>(COLLECT_PRIZES_POPUP_ID, popup => popup.Render(
            Describe(prizes, pass), dynamicImages: pass.DynamicImages, header: header));

    public Task Grant(List<CatalogItem> prizes, SeasonPass pass) =>
        frame.Prizes.GrantPrizes(prizes, pass.GaeBase.VCMultipliersId, RewardGainSource.SeasonPass, source: SOURCE);

    /// <returns>The hold on other popups, for <see cref="End"/>.</returns>
    public IDisposable Begin()
    {
        IsHandingOut = true;
        frame.UiEvents.AddBlocker(this);
        return frame.Router.popUps.Hold();
    }

    public void End(IDisposable hold)
    {
        IsHandingOut = false;
        frame.UiEvents.RemoveBlocker(this);
        hold.Dispose();
    }
}
