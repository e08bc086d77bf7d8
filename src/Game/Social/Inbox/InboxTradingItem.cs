namespace Kestrane.Ombrix;

/// <summary>Somebody needs a card, or has sent one.</summary>
public sealed class InboxTradingItem : InboxEntry
{
    public const string SEND = "send", COLLECT = "collect";

    /// <summary>The last one with the level from which it can be taken.</summary>
    public readonly SceneEvent OnEntrySendable = new(), OnEntryCollectable = new();
    public readonly SceneEvent<int> OnEntryNotCollectable = new();

    protected override void Fill(Dictionary<string, object?> payload)
    {
        switch (payload.GetValueOrDefault("trade_action"))
        {
            case SEND:
                OnEntrySendable.Raise();
                break;
            case COLLECT when payload["isAvailable"] is true:
                OnEntryCollectable.Raise();
                break;
            case COLLECT:
                OnEntryNotCollectable.Raise((int)payload["unlockLevel"]!);
                break;
        }
    }
}
