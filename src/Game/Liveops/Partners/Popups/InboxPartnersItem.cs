namespace Kestrane.Ombrix;

/// <summary>A partnership request in the inbox. By now one of the two players may have no house left.</summary>
public sealed class InboxPartnersItem : InboxEntry
{
    public readonly SceneEvent OnPartnersAvailable = new(), OnPartnersFilled = new();

    protected override void Fill(Dictionary<string, object?> payload)
    {
        if (payload.GetValueOrDefault("tellsActivity") is true)
            subText!.Text = $"Build with me? {subText.Text}";
        (payload["isAvailable"] is true ? OnPartnersAvailable : OnPartnersFilled).Raise();
    }
}
