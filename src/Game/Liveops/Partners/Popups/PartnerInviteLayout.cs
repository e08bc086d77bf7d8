namespace Kestrane.Ombrix;

[Asset("Invite_Partner_Popup")]
internal sealed class PartnerInviteLayout() : VillageLayout<FriendSuggestionsPopup>("Who builds?", Currencies.PARTNERS_POINTS)
{
    protected override void Build(Rect panel, FriendSuggestionsPopup popup) =>
        popup.AddPages(panel, new PartnerRowLayout(), "None of your friends is free.");
}

/// <summary>A friend, with the time of their last visit and a button to invite them.</summary>
internal sealed class PartnerRowLayout : CanvasLayout<FriendTabItem>
{
    private const float FACE_SIZE = 108f;

    protected override void Build(Rect root, FriendTabItem friend)
    {
        root.Sized(VillageTabs.ROW_WIDTH, VillageTabs.ROW_HEIGHT);
        Rect line = root.Row(gap: 20f, padding: new(22f, 6f, 20f, 14f)).Fill().Background("row");
        Card face = line.Face(FACE_SIZE);
        friend.avatarButton = face.With<Button>();
        friend.avatarCard = face.image!;
        friend.defaultAvatar = friend.avatarCard.Picture;

        Rect words = line.Column(gap: 0f, align: Spot.Left).Grow();
        friend.headerText = words.Text("", Look.Strong);
        friend.headerText.IsOneLine = true;
        friend.subText = words.Text("", Look.Body with { Size = 34f });
        friend.subText.IsOneLine = true;
        friend.xpText = line.Text("", Look.Number).Hidden();

        Button ask = line.SmallButton("Ask", Look.Green, 220f).Sized(220f, 100f);
        friend.buttons.Add(ask.Named("ask"));
        friend.OnFriendAvailable.Add(() => Show("Ask", isInteractable: true));
        friend.OnFriendUnAvailable.Add(() => Show("Busy", isInteractable: false));
        friend.OnAsked.Add(() => Show("Asked!", isInteractable: false));
        friend.OnErrorOccured.Add(() => Show("Busy", isInteractable: false));
        friend.OnNotAsked.Add(() =>
        {
            friend.subText.Text = "Not sent. Try again!";
            friend.subText.Beat();
        });

        void Show(string text, bool isInteractable) => (ask.Label!.Text, ask.IsInteractable) = (text, isInteractable);
    }
}
