using System.Globalization;

namespace Kestrane.Ombrix;

/// <summary>Tells the player that another player has stolen coins.</summary>
public sealed class StealNotification : Notification
{
    public override Task Open(Dictionary<string, object?> dictionary)
    {
        long amount = Convert.ToInt64(dictionary["amount"], CultureInfo.InvariantCulture);
        text.Text = $"{NameOf(dictionary)}.\nStole {amount:N0} from you.";
        return base.Open(dictionary);
    }
}
