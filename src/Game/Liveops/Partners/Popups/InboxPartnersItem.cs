namespace Kestrane.Ombrix;

/// <summary>A partnership request in the inbox. By now one of the two players may have no house left.</summary>
public sealed class InboxPartnersItem : InboxEntry
{
    public readonly SceneEvent OnPartnersAvailable = new(), OnPartnersFilled = new();

    protected override void Fill(Dictionary<string, object?> payload) =>
        (payload["isAvailable"] is true ? OnPartnersAvailable : OnPartnersFilled).Raise();
}
