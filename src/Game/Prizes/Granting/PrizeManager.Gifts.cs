using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Gifts: the player unwraps them, and gets what is inside as a prize of its own.</summary>
public sealed partial class PrizeManager
{
    private const string DAILY_GIFT_POPUP_ID = "dailyGiftPopup";

    /// <summary>Another gift would otherwise change the one that the player is looking at.</summary>
    private readonly Turnstile gifts = new();
    private Popups popUps = null!;

    /// <summary>Shows prizes in a box, and ends when the player has closed it. The caller grants them.</summary>
    public Task ShowGift(IReadOnlyDictionary<string, object?> prizes, GiftPopup.GiftEnum box) => ShowGift(popup => popup.Render(prizes, box));

    private async Task GrantGift(GiftBundle gift, string? vcMultiplierId, PrizeOccasion occasion, PrizeGranter? prizeGranter, int? level)
    {
        CatalogItem content = catalog.FindPrize(gift.ItemId)
            ?? throw new InvalidOperationException($"The gift's content \"{gift.ItemId}\" isn't in the catalog");

        await ShowGift(gift, content, vcMultiplierId, level ?? player.GetLevel());
        await GrantPrizes(
            content, vcMultiplierId, occasion.GainSource, prizeGranter, occasion.Source, occasion.SourceId, level: level);
    }

    private Task ShowGift(GiftBundle gift, CatalogItem content, string? vcMultiplierId, int level)
    {
        Dictionary<string, object?> display =
            CreatePrizesDictionary([content], level, vcMultiplierId, setValue: true, includeGiftPrizes: true);
        return gift.Images is { Count: > 0 } images
            ? ShowGift(popup => popup.Render(display, images))
            : ShowGift(display, (GiftPopup.GiftEnum)gift.image_index);
    }

    private async Task ShowGift(Func<GiftPopup, Task> render)
    {
        await gifts.Enter(popUps.UntilDestroyed);
        try
        {
            await popUps.Show(DAILY_GIFT_POPUP_ID, render);
        }
        finally
        {
            gifts.Leave();
        }
    }
}
