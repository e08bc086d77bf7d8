using Kestrane.Platform;

namespace Kestrane.Tarnhold;

/// <summary>
/// Tells every service that has led players to the game, and the one that counts what they do. What one of them throws is logged: the
/// others still hear of it, and the game goes on.
/// </summary>
internal sealed class CompositeMarketingProvider(PlatformServices platform, GameHost host)
{
    private readonly IAttributionKit[] kits = [.. new[] { platform.Singular, platform.AppsFlyer }.OfType<IAttributionKit>()];

    /// <summary>Somebody listens.</summary>
    public bool IsNeeded => kits.Length > 0 || platform.Analytics != null;

    public void Event(string name, params (string Key, object Value)[] values) =>
        Tell(name, kit => kit.Send(name, values.ToDictionary(value => value.Key, value => value.Value)));

    /// <summary>Counted only.</summary>
    public void Log(string name, params (string Key, object Value)[] values)
    {
        if (platform.Analytics is { } analytics)
            Run(name, () => analytics.Log(name, values.ToDictionary(value => value.Key, value => value.Value)));
    }

    /// <summary>Also counted, where names have no blanks.</summary>
    public void EventAndLog(string name)
    {
        Event(name);
        Log(name.Replace(' ', '_'));
    }

    public void StorePurchase(PurchaseInfo info)
    {
        var values = new Dictionary<string, object>
        {
            ["Value"] = info.Price,
            ["Currency"] = info.Currency,
            ["TransactionId"] = info.TransactionId,
            ["payment_method"] = PurchaseInfo.PAYMENT_METHOD,
            ["offer_id"] = info.OfferId,
            ["kestrane_price"] = info.KestranePrice,
            ["segment_id"] = info.SegmentId
        };
        Tell("a purchase", kit => kit.SendPurchase(info.TransactionId, values));
    }

    public void SetCustomUserId(string id) => Tell("the player's id", kit => kit.SetUser(id));

    public void SetConsent(bool isAllowed)
    {
        foreach (IAttributionKit kit in kits)
            Run("the player's consent", () => kit.LimitDataSharing(!isAllowed));
        Run("the player's consent", () => platform.Analytics?.SetConsent(isAllowed));
    }

    private void Tell(string what, Func<IAttributionKit, Task> call)
    {
        foreach (IAttributionKit kit in kits)
            Run(what, () => call(kit).Forget($"Telling others of {what}"));
    }

    private void Run(string what, Action call)
    {
        try
        {
            call();
        }
        catch (Exception failure)
        {
            host.Report($"Telling others of {what} failed", failure);
        }
    }
}
