/*
 * Builds the inbox popup and its rows, and fills the fields that their classes use later.
 * InboxLayout adds the list, the lifetime label and the picture for an empty inbox. InboxRowLayout
 * puts one view per entry type into the same row, and InboxTabItem later shows the one that
 * matches the entry's type. Events raised while a view is filled then set the state of its answer
 * button.
 */
namespace Kestrane.Ombrix;

[Asset("InboxPopup")]
internal sealed class InboxLayout() : VillageLayout<InboxPopup>("Post", "postbox")
{
    protected override void Build(Rect panel, InboxPopup popup)
    {
        popup.items = panel.With<InboxItemContainer>();
        popup.items.AddList(panel, new InboxRowLayout(), VillageTabs.List with { Top = 44f, Bottom = 150f });
        // The text must keep its {0}, because InboxItemContainer uses it as the format for the
        // number of days.
        popup.items.tooltipText = panel.Text("Cards wait here for {0} days.", Look.Small).At(Spot.Bottom, y: 92f).Hidden();
        Rect empty = popup.items.AddEmptyPicture(panel, "Nobody is waiting for an answer.");
        popup.findFriends = empty.MainButton("Find friends", Look.Green);
    }
}

internal sealed class InboxRowLayout : CanvasLayout<InboxTabItem>
{
    protected override void Build(Rect root, InboxTabItem item)
    {
        root.Sized(VillageTabs.ROW_WIDTH, PostRows.HEIGHT);

        (InboxInviteItem invite, Button answer) = AddEntry<InboxInviteItem>("heart");
        answer.Label!.Text = "Answer";
        // The fallback view must be in tabItems too, since InboxTabItem connects and switches only
        // the views it finds there.
        item.tabItems[Tolvik.InboxData.INVITE_INBOX_TYPE] = item.usualItem = invite;

        (InboxPartnersItem partner, Button joining) = AddEntry<InboxPartnersItem>(Currencies.PARTNERS_POINTS);
        joining.Label!.Text = "Answer";
        Button late = joining.Transform.Parent!.Button("Too late", Look.Grey).Sized(joining.Rect.Size.X, joining.Rect.Size.Y).Hidden();
        // AddEntry has already added the joining button as "answer"; the late one gets the same
        // name, so both stand for the same action.
        partner.buttons.Add(late.Named("answer"));
        partner.OnPartnersAvailable.Add(() => ShowLate(false));
        partner.OnPartnersFilled.Add(() => ShowLate(true));
        item.tabItems[Tolvik.InboxData.PARTNERS_INBOX_TYPE] = partner;

        (InboxTradingItem trade, Button trading) = AddEntry<InboxTradingItem>("collection");
        trade.OnEntrySendable.Add(() => Show("Give", isInteractable: true));
        trade.OnEntryCollectable.Add(() => Show("Take", isInteractable: true));
        // An unlockLevel of 12 gives a disabled button that reads "Island 12".
        trade.OnEntryNotCollectable.Add(level => Show($"Island {level}", isInteractable: false));
        item.tabItems[Tolvik.InboxData.TRADING_INBOX_TYPE] = trade;

        void ShowLate(bool isLate)
        {
            // Both buttons are set on each call, so one is visible and the other hidden whichever
            // event came before.
            joining.SceneObject.SetActive(!isLate);
            late.SceneObject.SetActive(isLate);
        }

        void Show(string text, bool isInteractable) => (trading.Label!.Text, trading.IsInteractable) = (text, isInteractable);

        (T Entry, Button Answer) AddEntry<T>(string sign) where T : InboxEntry, new()
        {
            Rect area = root.Area().Fill();
            T entry = area.With<T>();
            PostRow row = area.PostRow(sign);
            area.Fill();
            (entry.avatarCard, entry.avatarButton, entry.headerText, entry.subText) = (row.Face.image, row.FaceButton, row.Name, row.Text);
            entry.timeRemainingText = row.Time;
            entry.defaultAvatar = row.Face.image!.Picture;
            entry.newBadges.Add(row.Face.Add(new BadgeLayout("!")).At(Spot.TopLeft, -12f, -8f));
            entry.buttons.Add(row.Answer.Named("answer"));
            return (entry, row.Answer);
        }
    }
}
