/*
 * Raises OnEntryClaimable whenever an invite entry is filled, without reading the payload.
 */
namespace Kestrane.Ombrix;

public sealed class InboxInviteItem : InboxEntry
{
    public readonly SceneEvent OnEntryClaimable = new();

    protected override void Fill(Dictionary<string, object?> payload) => OnEntryClaimable.Raise();
}
