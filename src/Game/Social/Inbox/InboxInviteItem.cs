namespace Kestrane.Ombrix;

/// <summary>Somebody would like to be a friend.</summary>
public sealed class InboxInviteItem : InboxEntry
{
    public readonly SceneEvent OnEntryClaimable = new();

    protected override void Fill(Dictionary<string, object?> payload) => OnEntryClaimable.Raise();
}
