/*
 * Renders the common part of an inbox row and leaves the rest to derived classes.
 * RenderAdditionalData keeps the sender and avatar for later taps, sets the labels, and calls Fill
 * last with the payload. Derived classes must implement Fill, and may override CountDays to count
 * the days differently.
 */
using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>An inbox entry with its sender, text and remaining time. Derived classes add the answers.</summary>
public abstract class InboxEntry : TabItemBase
{
    [SceneData] internal Label timeRemainingText = null!;
    [SceneData] internal Button avatarButton = null!;

    private string sender = "", avatar = "";

    public override void Created()
    {
        base.Created();
        avatarButton.OnClick.Add(() => InvokeOnAvatarTapped(AvatarTap.Describe(avatarCard!, sender, avatar, defaultAvatar)));
    }

    protected override Task RenderAdditionalData(Dictionary<string, object?> data)
    {
        var payload = (Dictionary<string, object?>)data["payload"]!;
        (sender, avatar) = (payload["subject"] as string ?? "", payload["avatar_url"] as string ?? "");
        headerText!.Text = Label.Escape(sender);
        subText!.Text = Label.Escape(payload["message"] as string ?? "");
        // Whole days only, rounded down: 90000 seconds give "1 day left", and 86399 give "Last
        // day".
        timeRemainingText.Text = CountDays(TimeSpan.FromSeconds(Convert.ToInt32(data["seconds_remaining"], CultureInfo.InvariantCulture))) switch
        {
            0 => "Last day",
            1 => "1 day left",
            int days => string.Create(CultureInfo.InvariantCulture, $"{days} days left"),
        };
        // The common labels are already set here, so a derived class can overwrite them.
        Fill(payload);
        return Task.CompletedTask;
    }

    protected virtual int CountDays(TimeSpan left) => left.Days;

    protected abstract void Fill(Dictionary<string, object?> payload);
}
