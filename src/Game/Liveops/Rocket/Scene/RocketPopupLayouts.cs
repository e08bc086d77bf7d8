namespace Kestrane.Ombrix;

/// <summary>Leads to the launch pad, and shows the prizes of flights when it is opened there.</summary>
[Asset("rocketPopup")]
internal sealed class RocketEntryLayout : EntryPopupLayout<GaePopup>
{
    protected override string Title => "Rocket";
    protected override string Dye => "Rocket";
    protected override string Sign => "medal";
    protected override bool HasTable => true;
    protected override string PlayText => "Let's fly!";
    protected override (string Goal, string More) Words => ("Fly high, and get off in time!", "The higher, the more medals for the bar.");

    protected override void AddPicture(Rect scene)
    {
        scene.Image("stopwatch").Sized(190f, 190f).At(Spot.BottomLeft, 70f, 30f).Breathes();
        scene.Image("rocket").Sized(300f, 300f).At(Spot.Middle, y: -4f).Stirs().PictureId("popup_image");
        scene.Image("coins").Sized(200f, 200f).At(Spot.BottomRight, 66f, 26f);
    }
}

[Asset("rocketInfoPopup")]
internal sealed class RocketInfoLayout : PopupLayout<PopUp>
{
    protected override void Build(Rect panel, PopUp popup)
    {
        panel.Ribbon("How high?", "ribbonRocket");
        panel.Point("rocket", "Each second up there is worth more.", out Image rocket);
        rocket.PictureId("popup_image");
        panel.Point("parachute", "Take it in time, and it is yours!");
        panel.Point("smoke", "One second too many, and puff!");
        popup.actionButton = panel.MainButton("Got it!", Look.Green);
        popup.actionButton.OnClick.Add(popup.Close);
    }
}

[Asset("updateRocketBet")]
internal sealed class UpdateRocketBetLayout : MessageLayout
{
    protected override void Fill(Rect card, TextPopup popup)
    {
        popup.template = "x{0}";
        popup.text = card.Text("", Look.BigNumber);
        card.Text("rockets and prizes", Look.Hint);
    }
}

/// <summary>Suggests a higher bet, because the player has more rockets now.</summary>
[Asset("higherRocketBetPopup")]
internal sealed class HigherRocketBetLayout : MessageLayout
{
    protected override void Fill(Rect card, TextPopup popup)
    {
        popup.template = "Up to x{0} now!";
        card.Text("More rockets!", Look.Number);
        popup.text = card.Text("", Look.Hint);
    }
}

/// <summary>Tells that the player has too few rockets for the bet, and what brings more.</summary>
[Asset("outOfRocketsPopup")]
internal sealed class OutOfRocketsLayout : MessageLayout
{
    /// <summary>Holds the usual sentence in one line. The content may have a longer one.</summary>
    private const float WIDTH = 560f;

    protected override float SecondsToRead => 2.4f;

    protected override void Fill(Rect card, TextPopup popup)
    {
        card.Image(Currencies.ROCKETS).Sized(110f, 110f);
        card.Text("That's all!", Look.Number);
        popup.text = card.Text("", Look.Hint).Sized(WIDTH);
    }
}

/// <summary>Tells that the connection was lost before the launch.</summary>
[Asset("rocketFailedPopup")]
internal sealed class RocketFailedLayout : MessageLayout
{
    protected override float SecondsToRead => 2.4f;

    protected override void Fill(Rect card, TextPopup popup)
    {
        card.Text("It didn't start!", Look.Number);
        card.Text("Try it once more.", Look.Hint);
    }
}
