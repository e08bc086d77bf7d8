namespace Kestrane.Ombrix;

[Asset("season_pass_entry")]
internal sealed class PassEntryLayout : PopupLayout<PopUp>
{
    /// <summary>The popup has no cross, because closing it opens the vine.</summary>
    protected override bool HasCloseButton => false;

    protected override void Build(Rect panel, PopUp popup)
    {
        panel.Ribbon("A new vine!", "ribbonPass");
        Rect place = panel.Area().Sized(760f, 500f);
        place.Sunlight(430f);
        place.Image("vine").Sized(228f, 380f).At(Spot.Bottom, y: 90f).PictureId("vine_part");
        place.Image("vinePot").At(Spot.Bottom, y: -20f).PictureId("vine_pot").SetScale(0.8f);
        foreach (int side in (int[])[-1, 1])
        {
            Image tip = place.Image("vineLeaf").Sized(84f, 78f).At(Spot.Top, side * 26f, 4f);
            tip.Transform.LocalAngles = new Vector3(0f, 0f, side * -42f);
        }

        place.Image("vineLeaf").Sized(150f, 142f).At(Spot.Middle, 40f, 40f).Stirs().PictureId("vine_leaf");
        place.Image("gift").Sized(190f, 190f).At(Spot.Left, 50f, 0f).Breathes().PictureId("popup_image");
        place.Image("chestGold").Sized(220f, 220f).At(Spot.Right, 30f, 0f).Breathes();
        panel.Text("Your energy makes it grow, and every leaf brings a gift.", Look.Body).Sized(720f);
        panel.MainButton("Let's see!", Look.Orange).Breathes().OnClick.Add(popup.Close);
    }
}

[Asset("season_pass_InfoPopup")]
internal sealed class PassInfoLayout() : PointsLayout(
    "Mint vine", "ribbonPass", "Got it!", ("step", "All energy that you build with makes the vine grow."),
    ("vineLeaf", "Each leaf brings a gift. With gold, it brings two."),
    ("honey", "Beyond the last leaf, the honey pot fills. At the season's end, gold opens it."))
{
    protected override void Build(Rect panel, PopUp popup)
    {
        popup.isCanBeOverlay = true;
        base.Build(panel, popup);
    }
}

/// <summary>Announces a ticket that turns the vine golden.</summary>
[Asset("PremiumReceivePopup")]
internal sealed class PassPremiumLayout : PopupLayout<PopUp>
{
    protected override void Build(Rect panel, PopUp popup)
    {
        panel.Ribbon("You have gone gold!", "ribbonPass");
        Image chest = panel.Hero("chestGold").Breathes();
        chest.Image("sprout").Sized(150f, 150f).At(Spot.TopRight, -20f, -20f);
        panel.Text("The golden gifts of your vine are yours.", Look.Body).Sized(720f);
        panel.MainButton("Great!", Look.Orange).OnClick.Add(popup.Close);
    }
}

/// <summary>Shows the prizes that were claimed on the vine.</summary>
[Asset("collectPrizes_pass")]
internal sealed class PassPrizesLayout : RewardLayout<RewardClaimPopup>
{
    protected override string Title => "From your vine!";

    protected override void AddPicture(Rect stage, RewardClaimPopup popup)
    {
        popup.headerTMP = stage.Text("", Look.Hint);
        popup.bodyTMP = stage.Text("", Look.Hint).Sized(720f);
        stage.Image("basket").Sized(PICTURE_SIZE, PICTURE_SIZE).PopsIn().PictureId("popup_image");
    }
}

/// <summary>Shows the savings of a completed season.</summary>
[Asset("collectBankPass")]
internal sealed class PassBankLayout : RewardLayout<RewardClaimPopup>
{
    protected override string Title => "Your honey pot!";

    protected override void AddPicture(Rect stage, RewardClaimPopup popup) =>
        stage.Image("honey").Sized(PICTURE_SIZE, PICTURE_SIZE).PopsIn().PictureId("honey_pot");
}
