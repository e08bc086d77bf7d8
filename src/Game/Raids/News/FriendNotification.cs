namespace Kestrane.Ombrix;

/// <summary>Somebody whom the player has asked has said yes.</summary>
public sealed class FriendNotification : Notification
{
    public override Task Open(Dictionary<string, object?> dictionary)
    {
        text.Text = $"{NameOf(dictionary)}\nis your friend now!";
        return base.Open(dictionary);
    }

    protected override string GetAnswer(Dictionary<string, object?> dictionary) => "";
}
