using Kestrane.Ombrix;

namespace Kestrane.Stage;

/// <summary>A pack of cards that is torn open some time after it has appeared.</summary>
internal abstract class PackGallery(string bag, string sign, float secondsToTear, params (string Picture, int Rarity)[] cards)
    : CanvasLayout<MotionPage>
{
    protected override void Build(Rect screen, MotionPage page)
    {
        screen.Fill().Background("sky");
        Pack pack = screen.Add(new PackLayout(bag, sign));
        Counter stars = screen.Add(new CounterLayout("blueStar")).At(Spot.TopLeft, 48f, 40f);
        page.best = secondsToTear + 2.6f + 0.35f * cards.Length;
        page.seconds = page.best + 1.6f;
        page.play = async () =>
        {
            SampleCard[] dealt = [.. cards.Select(card => pack.Add(new SampleCardLayout(card.Picture, card.Rarity)))];
            Task opening = pack.Open(dealt);
            await page.Clock.GameDelay(secondsToTear);
            pack.Hurry();
            await opening;
            await page.Clock.GameDelay(0.6f);
            SampleCard[] doubles = [.. dealt.Where(card => card.Rarity == 1)];
            await Pack.TakeAway(doubles);
            await Pack.SendStars(doubles, 20, stars);
        };
    }
}

/// <summary>A small pack. The player waits so long that the game shows how to open it.</summary>
[Asset("packSmall", Label = "Gallery")]
internal sealed class SmallPackGallery() : PackGallery(
    "packSmall", "sprout", secondsToTear: 3.4f, ("Cards/card_1_1", 1), ("Cards/card_6_4", 2), ("Cards/card_2_5", 2));

[Asset("packMedium", Label = "Gallery")]
internal sealed class MediumPackGallery() : PackGallery(
    "packMedium", "Cards/card_2_7", secondsToTear: 1f, ("Cards/card_1_2", 1), ("Cards/card_2_8", 4), ("Cards/card_3_2", 1),
    ("Cards/card_4_5", 2), ("Cards/card_1_6", 3));

[Asset("packLarge", Label = "Gallery")]
internal sealed class LargePackGallery() : PackGallery(
    "packLarge", "Cards/card_9_9", secondsToTear: 1f, ("Cards/card_9_1", 1), ("Cards/card_9_9", 5), ("Cards/card_9_2", 1), ("Cards/card_9_3", 1),
    ("Cards/card_9_4", 2), ("Cards/card_9_5", 2), ("Cards/card_9_6", 3), ("Cards/card_9_8", 4));

/// <summary>The popup with all cards of an opened pack.</summary>
[Asset("packOpened", Label = "Gallery")]
internal sealed class OpenedPackGallery : CanvasLayout<KitMoment>
{
    protected override void Build(Rect screen, KitMoment moment)
    {
        screen.Fill().Background("sky");
        ChestRewardPopup popup = screen.Add(new ChestRewardLayout()).Hidden();
        moment.show = async () =>
        {
            AlbumSamples.FillPack(popup);
            popup.Show();
            while (popup.FindPress() != popup.nextButton)
            {
                popup.SceneObject.GetAllBelow<Pack>().FirstOrDefault()?.Hurry();
                await moment.Clock.Delay(0.5f);
            }
            await moment.Clock.Delay(1f);
        };
    }
}
