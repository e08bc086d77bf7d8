namespace Kestrane.Ombrix;

[Asset("diceEventPrizePopup")]
internal sealed class DicePrizeLayout : RewardLayout<DiceEventPrizePopup>
{
    private const float SIGN_SIZE = 200f;

    protected override string Title => "Great work!";

    protected override void AddPicture(Rect stage, DiceEventPrizePopup popup)
    {
        popup.headerTMP = popup.ribbonText;
        popup.logoImage = stage.Image(Currencies.DICE_POINTS).Sized(SIGN_SIZE, SIGN_SIZE).PictureId("popup_image");
        popup.hintText = stage.Text("Your basket keeps everything until you go home.", Look.Hint).Hidden();
    }
}

[Asset("diceEventGrandPrizePopup")]
internal sealed class DiceGrandPrizeLayout : RewardLayout<DiceEventGrandPrizePopup>
{
    protected override string Title => "Grand Prize";

    protected override void AddPicture(Rect stage, DiceEventGrandPrizePopup popup)
    {
        popup.headerTMP = popup.ribbonText;
        Rect cake = stage.Area().Sized(PICTURE_SIZE, PICTURE_SIZE);
        cake.Image("cake").Fill().Breathes().PictureId("popup_image");
        popup.ribbonImage = cake.Image("crown").Sized(150f, 150f).At(Spot.Top, y: -70f);
        popup.fxConfetty = cake.Particles("confettiBit", burst: 70);
        popup.fxConfetty.Colors = Look.Confetti;
    }
}

[Asset("diceEventUnlockGoldenBoardPopup")]
internal sealed class GoldenBoardLayout : PopupLayout<TimedNote>
{
    protected override void Build(Rect panel, TimedNote popup)
    {
        panel.Ribbon("Golden evening", "ribbonDiceGolden");
        panel.Hero("crown").PopsIn().PictureId("golden_board");
        popup.countdown = panel.Countdown();
        panel.Text("The tiles turn to gold, and you can walk on for as long as the picnic lasts.", Look.Body);
        panel.MainButton("Roll on!", Look.Green).Breathes().OnClick.Add(popup.Close);
    }
}

[Asset("diceCompletePopup")]
internal sealed class DiceCompleteLayout() : NoteLayout(
    "All eaten up!", "ribbonDice", "cake", "You have won everything. See you at the next picnic!", "Great!");

/// <summary>Tells during a visit that the event has ended.</summary>
[Asset("diceEventEndedPopup")]
internal sealed class DiceEndedLayout() : NoteLayout(
    "The picnic is over", "ribbonDice", Currencies.DICE_POINTS, "All that you have won comes home with you.", "Home")
{
    protected override bool HasCloseButton => false;
}
