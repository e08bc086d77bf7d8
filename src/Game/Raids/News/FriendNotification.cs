namespace Kestrane.Ombrix;

/// <summary>Tells the player that another one has accepted their friend request.</summary>
public sealed class FriendNotification : Notification
{
    public override Task Open(Dictionary<string, object?> dictionary)
    {
        text.Text = $"{NameOf(dictionary)}\nis your friend now!";
        return base.Open(dictionary);
    }

    protected override string GetAnswer(Dictionary<string, object?> dictionary) => "";
}
