/*
 * Builds the popups around the guessing games: the announcement, the rules, the question before
 * going home, the offer after a wrong guess, and the prizes. Each popup's Build creates the
 * controls and stores them in the popup's fields. The popup's Render fills them later, so empty
 * texts and the price of 0 are only placeholders. GuessingGameManager finds entry and reward
 * popups by the game type plus a suffix, so the asset names must keep to that pattern.
 */
namespace Kestrane.Ombrix;

/// <summary>Announces the game of a ticket, with its grand prize.</summary>
internal abstract class GuessingEntryLayout(string title, string dye, string picture, string words) : PopupLayout<GuessingEntryPopup>
{
    private const float PRIZE = 150f;

    /// <summary>
    /// The popup ignores the back key too, so Play is the only way out, and GuessingGameManager
    /// waits for it before it goes on to the scene.
    /// </summary>
    protected override bool HasCloseButton => false;

    protected override void Build(Rect panel, GuessingEntryPopup popup)
    {
        panel.Ribbon(title, $"ribbon{dye}");
        Image hero = panel.Hero(picture).Breathes();
        Image crown = hero.VipCrown();
        // Each event sets both the dye and the crown, so a popup rendered for the golden stage and
        // then for the usual one doesn't keep the former look.
        popup.OnVip.Add(() => popup.Dye(GuessingCanvas.VIP));
        popup.OnVip.Add(crown.Show);
        popup.OnRegular.Add(() => popup.Dye(dye));
        popup.OnRegular.Add(crown.Hide);
        hero.PrizePlate(PRIZE, out popup.grandPrize).At(Spot.BottomRight, -70f, -10f).PopsIn();
        panel.Text(words, Look.Strong);
        popup.levelsText = panel.Text("", Look.Body);
        panel.MainButton("Play", Look.Green).Breathes().OnClick.Add(popup.Close);
    }
}

[Asset("guessingEntryPopup")]
internal sealed class HatsEntryLayout() : GuessingEntryLayout("Hat trick", "Theatre", "topHat", "Pick a hat, and hope for the dove!");

[Asset("flipacoinEntryPopup")]
internal sealed class CoinEntryLayout() : GuessingEntryLayout("Sprout or sun?", "Flip", "sunny", "Call the side, and see how it falls!");

[Asset("guessingInfoPopup")]
internal sealed class GuessingInfoLayout : PopupLayout<GuessingInfoPopup>
{
    protected override void Build(Rect panel, GuessingInfoPopup popup)
    {
        panel.Ribbon("How it works", "ribbonTheatre");
        Image crown = panel.Hero("raccoon").VipCrown();
        popup.OnVip.Add(crown.Show);
        popup.OnRegular.Add(crown.Hide);
        popup.levelsText = panel.Text("", Look.Strong);
        panel.Text("Each right guess brings a prize. A wrong one may lose them all, so go home in time!", Look.Body);
        panel.SmallButton("How likely?", Look.Blue, 340f).OnClick.Add(popup.OnOdds.Raise);
        panel.MainButton("Let's go!", Look.Green).OnClick.Add(popup.Close);
    }
}

[Asset("confirmPopup")]
internal sealed class GuessingConfirmLayout : PopupLayout<GuessingConfirmPopup>
{
    protected override void Build(Rect panel, GuessingConfirmPopup popup)
    {
        popup.title = panel.Ribbon("", "ribbonTheatre");
        popup.prizes = panel.Prizes(180f);
        popup.words = panel.Text("", Look.Body);
        // Shares the handler for closing, so playing on and closing are the same answer; only Home
        // goes through the action event.
        panel.MainButton("Play on", Look.Green).OnClick.Add(popup.OnClosButtonClick);
        popup.actionButton = panel.SmallButton("Home", Look.Grey);
        popup.OnActionButtonClicked.Add(popup.Close);
    }
}

[Asset("losePopup")]
internal sealed class LoseLayout : PopupLayout<LosePopup>
{
    private const float BUTTON = 400f;

    protected override void Build(Rect panel, LosePopup popup)
    {
        popup.title = panel.Ribbon("", "ribbonTheatre");
        popup.gems = panel.Add(new CounterLayout(Currencies.GEMS, 200f)).At(Spot.TopLeft, 32f, 78f);
        popup.picture = panel.Hero("frog", 280f);
        popup.prizepanel = panel.Prizes(170f);
        popup.words = panel.Text("", Look.Body);
        popup.costPanel = panel.Prizes(110f);
        // LosePopup.Render puts a single currency's price on this button. For several, the button
        // says "Pay" and the cost panel lists them; with no cost, both are hidden.
        popup.price = panel.PriceButton(Currencies.GEMS, 0, width: BUTTON);
        popup.watchAd = panel.SmallButton("Read a postcard", Look.Blue, BUTTON);
        panel.SmallButton("Give up", Look.Grey).OnClick.Add(popup.OnClosButtonClick);
    }
}

/// <summary>Shows the prizes, with a crown after games on the golden stage.</summary>
internal abstract class GuessingRewardsLayout : RewardLayout<RewardClaimPopup>
{
    private const float CROWN = 190f;

    protected override void AddPicture(Rect stage, RewardClaimPopup popup)
    {
        popup.extraImage = stage.Image("crown").Sized(CROWN, CROWN).Breathes().Hidden();
        popup.extraImage.Transform.SiblingIndex = 0;
        // The manager asks for the crown only after golden games, so it is hidden again after each
        // showing.
        popup.OnDeactivate += popup.extraImage.Hide;
    }
}

[Asset("guessingRewards")]
internal sealed class HatsRewardsLayout : GuessingRewardsLayout
{
    protected override string Title => "Well guessed!";
}

[Asset("flipacoinRewards")]
internal sealed class CoinRewardsLayout : GuessingRewardsLayout
{
    protected override string Title => "Well called!";
}

/// <summary>Shows what a game has brought during which the program was closed, or a ticket that was left over.</summary>
[Asset(ID)]
internal sealed class GuessingLeftLayout : RewardLayout<RewardClaimPopup>
{
    /// <summary>
    /// MiniGamesManager passes this name on when a scene is loaded, so the constant keeps the asset
    /// and the request in step.
    /// </summary>
    public const string ID = "guessingLeftPopup";

    protected override string Title => "The raccoon saved your prize!";
}

internal static class VipCrowns
{
    private const float SIZE = 0.42f, TILT = 14f;

    /// <summary>Adds a hidden crown to the picture on top of a popup.</summary>
    public static Image VipCrown(this Image hero)
    {
        // Reads the picture's width now, so the picture must have its size before this call. A
        // width of 300 gives a crown of 126, offset by -25.2 on both axes.
        float size = hero.Rect.Size.X * SIZE;
        Image crown = hero.Image("crown").Sized(size, size).At(Spot.TopLeft, -size * 0.2f, -size * 0.2f).PopsIn().Hidden();
        crown.Transform.LocalAngles = new Vector3(0f, 0f, TILT);
        return crown;
    }
}
