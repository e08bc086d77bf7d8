namespace Kestrane.Ombrix;

/// <summary>Somebody would like to build a house with the player. By now there may be none left for the two.</summary>
public sealed class InboxPartnersItem : InboxEntry
{
    public readonly SceneEvent OnPartnersAvailable = new(), OnPartnersFilled = new();

    protected override void Fill(Dictionary<string, object?> payload) =>
        (payload["isAvailable"] is true ? OnPartnersAvailable : OnPartnersFilled).Raise();
}
