using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>Who has written, what, and when. What can be answered is for the derived one.</summary>
public abstract class InboxEntry : TabItemBase
{
    [SceneData] internal Label age = null!;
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
        age.Text = Ages.Write(TimeSpan.FromSeconds(Convert.ToInt32(data["seconds_since"], CultureInfo.InvariantCulture)));
        Fill(payload);
        return Task.CompletedTask;
    }

    protected abstract void Fill(Dictionary<string, object?> payload);
}
