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

    private async Task GrantGift(GiftBundle gift, string? vcMultiplierId, PrizeOccasion occasion, PrizeGranter? prizeGranter)
    {
        CatalogItem content = catalog.Find(gift.ItemId)
            ?? throw new InvalidOperationException($"The gift's content \"{gift.ItemId}\" isn't in the catalog");

        await ShowGift(gift, content, vcMultiplierId);
        await GrantPrizes(
            content, vcMultiplierId, occasion.GainSource, prizeGranter, occasion.Source, occasion.SourceId);
    }

    private async Task ShowGift(GiftBundle gift, CatalogItem content, string? vcMultiplierId)
    {
        Dictionary<string, object?> display =
            CreatePrizesDictionary([content], player.GetLevel(), vcMultiplierId, setValue: true, includeGiftPrizes: true);

        await gifts.Enter(popUps.UntilDestroyed);
        try
        {
            GiftPopup popup = await popUps.FindOrThrow<GiftPopup>(DAILY_GIFT_POPUP_ID);
            await popUps.WithLoader(
                () => gift.Images is { Count: > 0 } images
                    ? popup.Render(display, images)
                    : popup.Render(display, (GiftPopup.GiftEnum)gift.image_index),
                graceTime: 0f);
            await popUps.OpenAndBlockUntilDeactivated(popup);
        }
        finally
        {
            gifts.Leave();
        }
    }
}
