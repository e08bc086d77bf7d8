using System.Globalization;
using Kestrane.Ombrix;
using Kestrane.Tolvik;
using Notification = Kestrane.Tolvik.Notification;

namespace Kestrane.Tarnhold;

/// <summary>
/// Asks the player before a web page deletes the account or begins a break. Others on the computer could have opened the page, because they can
/// read its address.
/// </summary>
internal sealed class PageQuestions(NotificationManager notifications, Client client, LoginManager login) : IFeature, IDisposable
{
    internal const string DELETE = "The web page asks to delete this island and everything on it, for good. Did you choose that?";
    private const string DELETION = "deletion";
    private const string BREAK =
        "The web page asks for a break of {0}, in which the game won't let you in. You can't take it back. Did you choose that?";

    private Popups popups = null!;

    /// <summary>The island is gone, which requires a restart of the game.</summary>
    public event Action? OnAccountDeleted;

    public void OnSceneLoaded(Router router)
    {
        popups = router.popUps;
        notifications.OnNotificationReceived += Take;
    }

    public void Dispose() => notifications.OnNotificationReceived -= Take;

    private void Take(Notification notification, NotificationProcessType processType)
    {
        if (notification.Code != NotificationId.PageAsked)
            return;

        int days = Convert.ToInt32(notification.Data["days"], CultureInfo.InvariantCulture);
        Ask($"{notification.Data["id"]}", $"{notification.Data["page"]}", days).Forget("Asking what a web page may do");
    }

    private async Task Ask(string id, string page, int days)
    {
        AreYouSurePopup popup = await popups.FindOrThrow<AreYouSurePopup>(PageQuestionLayout.ID);
        string length = days == 1 ? "a day" : $"{days} days";
        popup.bodyTextHolder!.Render(page == DELETION ? DELETE : string.Format(CultureInfo.InvariantCulture, BREAK, length));

        bool isConfirmed = await popup.Ask(popups);
        await client.AnswerPage(id, isConfirmed);
        if (!isConfirmed || page != DELETION)
            return;

        login.ForgetPlayer();
        OnAccountDeleted.Raise();
    }
}
