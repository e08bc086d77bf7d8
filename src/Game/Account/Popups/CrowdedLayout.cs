namespace Kestrane.Ombrix;

/// <summary>Says that the server takes no new players for a moment.</summary>
[Asset(ID)]
internal sealed class CrowdedLayout() : NoteLayout("So many new players!", "ribbonBlue", "satellite", TEXT, "Try again", Look.Orange)
{
    public const string ID = "crowdedPopup";
    public const string TEXT = "Please wait a moment for an island of your own. If you have an account, you can sign in right away.";

    protected override bool HasCloseButton => false;
}
