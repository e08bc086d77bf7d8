namespace Kestrane.Ombrix;

/// <summary>Welcomes the player to the program, once.</summary>
[Asset("LoyaltyEntryPopup")]
internal sealed class LoyaltyEntryLayout : PopupLayout<PopUp>
{
    protected override void Build(Rect panel, PopUp popup)
    {
        panel.Ribbon("Island Club", "ribbonPurple");
        panel.Hero("medalGold").Breathes();
        panel.Text("You're in! Your points buy gifts.", Look.Body);
        panel.MainButton("Lovely!", Look.Green).OnClick.Add(popup.Close);
    }
}

/// <summary>Tells the player why the program can't be opened now.</summary>
[Asset("LoyaltyInfoPopup")]
internal sealed class LoyaltyInfoLayout() : NoteLayout("Island Club", "ribbonPurple", "lock", text: "", "All right");

/// <summary>Shows the points that the player has got for a purchase.</summary>
[Asset("LoyaltyPrizePopup")]
internal sealed class LoyaltyPrizeLayout : PopupLayout<LoyaltyPrizePopUp>
{
    private const float PICTURE_SIZE = 150f;

    protected override void Build(Rect panel, LoyaltyPrizePopUp popup)
    {
        // The page on which the player has paid may stay open, and wait for the purchase.
        popup.isCanBeOverlay = true;
        panel.Ribbon("Thank you!", "ribbonPurple");
        Rect points = panel.Row(gap: 64f);
        popup.loyaltyPointsCounter = AddPoints(points, "medalGold", "for your tier", pictureId: "LP");
        popup.redeemPointsCounter = AddPoints(points, "clubPoint", "to spend", pictureId: "RP");
        panel.MainButton("Collect", Look.Green).OnClick.Add(popup.Close);
    }

    private static Label AddPoints(Rect row, string picture, string meaning, string pictureId)
    {
        Rect column = row.Column(gap: 8f);
        column.Image(picture).Sized(PICTURE_SIZE, PICTURE_SIZE).PictureId(pictureId);
        Label amount = column.Text("", Look.BigNumber);
        column.Text(meaning, Look.Body);
        return amount;
    }
}
