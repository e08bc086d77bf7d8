using Trading = Kestrane.Tolvik.Trading;

namespace Kestrane.Ombrix;

/// <summary>An inbox entry about a card: a friend asks for one, or has sent one.</summary>
public sealed class InboxTradingItem : InboxEntry
{
    /// <summary>Raised for a request, for a card that can be collected, and for one that can't yet, with the level it needs.</summary>
    public readonly SceneEvent OnEntrySendable = new(), OnEntryCollectable = new();
    public readonly SceneEvent<int> OnEntryNotCollectable = new();

    protected override int CountDays(TimeSpan left) => (int)Math.Ceiling(left.TotalDays);

    protected override void Fill(Dictionary<string, object?> payload)
    {
        switch (payload.GetValueOrDefault("trade_action"))
        {
            case Trading.TRADE_TYPE_SEND:
                OnEntrySendable.Raise();
                break;
            case Trading.TRADE_TYPE_COLLECT when payload["isAvailable"] is true:
                OnEntryCollectable.Raise();
                break;
            case Trading.TRADE_TYPE_COLLECT:
                OnEntryNotCollectable.Raise((int)payload["unlockLevel"]!);
                break;
        }
    }
}
