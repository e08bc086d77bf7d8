using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>The place where notifications slide in, one after the other.</summary>
internal sealed class NotificationsLayout : CanvasLayout<Notifications>
{
    private const float WIDTH = 640f, HEIGHT = 96f;

    protected override void Build(Rect root, Notifications view)
    {
        root.Sized(WIDTH, HEIGHT);
        var steal = root.Add(new NotificationLayout<StealNotification>("coin"));
        var attack = root.Add(new NotificationLayout<AttackNotification>("tools"));
        var friend = root.Add(new NotificationLayout<FriendNotification>("heart"));
        var absence = root.Add(new NotificationLayout<AbsenceNotification>("clock"));
        var leftover = root.Add(new NotificationLayout<LeftoverNotification>("stopwatch", seconds: 6f));
        view.notificationDictionary =
        [
            new(AbsenceNotification.CODE, absence), new(LeftoverNotification.CODE, leftover),
            new((int)NotificationId.Steal, steal), new((int)NotificationId.Attack, attack), new((int)NotificationId.FriendshipCreated, friend)
        ];
        view.notificationDelaySeconds = 0.5f;
    }
}
