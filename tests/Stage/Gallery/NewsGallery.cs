using Kestrane.Ombrix;
using Kestrane.Tolvik;
using Notifications = Kestrane.Ombrix.Notifications;

namespace Kestrane.Stage;

/// <summary>The board with a message about another player's visit to the island, and with many badges.</summary>
internal abstract class NewsGallery(NotificationId code, string name, string avatar, params (string Key, object? Value)[] details)
    : CanvasLayout<BoardMoment>
{
    private static readonly (Place Place, string Picture, string Dye)[] badges =
    [
        (Place.Left1, "die", "Dice"), (Place.Left2, "trophy", "Cup"), (Place.Left3, "gift", "Offer"), (Place.Right1, "sprout", "Pass"),
        (Place.Right2, "sunny", "Daily"),
    ];

    protected override void Build(Rect root, BoardMoment view)
    {
        Rect page = root.Fill().Area().Fill(new(Bottom: MenuTabsLayout.HEIGHT));
        foreach ((Place place, string picture, string dye) in badges)
            page.Add(new StickerLayout(picture, $"sticker{dye}")).At(place);

        Notifications toasts = page.Add(new NotificationsLayout()).At(Place.Toast);
        view.play = async _ =>
        {
            toasts.ShowNotification(new(details.ToDictionary(detail => detail.Key, detail => detail.Value))
            {
                ["notification_code"] = code,
                ["name"] = name,
                ["avatar"] = avatar,
            });
            toasts.Render();
            await view.Clock.GameDelay(0.45f);
        };
    }
}

[Asset("newsSteal", Label = "Gallery")]
internal sealed class StealNews() : NewsGallery(NotificationId.Steal, "Mina", "fox", ("amount", 1_234_567L));

[Asset("newsAttack", Label = "Gallery")]
internal sealed class AttackNews() : NewsGallery(NotificationId.Attack, "Bartholomew", "lion", ("blocked", false));

[Asset("newsBlocked", Label = "Gallery")]
internal sealed class BlockedNews() : NewsGallery(NotificationId.Attack, "Otto", "bear", ("blocked", true));

[Asset("newsAbsence", Label = "Gallery")]
internal sealed class AbsenceNews()
    : NewsGallery((NotificationId)AbsenceNotification.CODE, "", "fox", ("stolen", 1_234_567L), ("held", 2));

[Asset("newsLeftover", Label = "Gallery")]
internal sealed class LeftoverNews() : NewsGallery((NotificationId)LeftoverNotification.CODE, "", "RO", ("lines", "Rocket: 1,234 rockets gone"));

[Asset("newsLeftovers", Label = "Gallery")]
internal sealed class LeftoversNews() : NewsGallery(
    (NotificationId)LeftoverNotification.CODE, "", "TS",
    ("lines", "Lotus river: 12 flowers gone\nWeekend market: 105 blueberries gone\nPaws for the panda: 1 paw gone"));

[Asset("newsFriend", Label = "Gallery")]
internal sealed class FriendNews() : NewsGallery(NotificationId.FriendshipCreated, "Mina", "fox");
