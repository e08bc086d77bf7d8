namespace Kestrane.Ombrix;

[Asset("commercial_keep_playing")]
internal class KeepPlayingLayout() : BoatOfferLayout<KeepPlayingOffer>("Not enough energy")
{
    protected override void AddMore(Rect water, KeepPlayingOffer popup)
    {
        popup.timeTextFormat = "More in {0}";
        popup.tomorrow = water.Text("A gift waits for you tomorrow", Look.HeadingOnColor).Sized(900f, 84f).At(Spot.Middle, y: -115f).Hidden();
    }
}

[Asset("commercial_keep_playing_lite_mode")]
internal sealed class KeepPlayingInLiteModeLayout : KeepPlayingLayout
{
    protected override void AddMore(Rect water, KeepPlayingOffer popup)
    {
        base.AddMore(water, popup);
        popup.playOnButton = water.SmallButton("Play on for small prizes", Look.Blue, width: 620f).At(Spot.Middle);
    }
}
