/*
 * Spreads each report over the marketing providers and the analytics kit, which is not a provider
 * and is called directly. Tell loops over the providers and Run guards each call, so an exception
 * thrown at once is reported to the host, while a task that fails later is left to Forget. Callers
 * therefore get neither a result nor an exception.
 */
using Kestrane.Platform;

namespace Kestrane.Tarnhold;

/// <summary>
/// Reports to all marketing services and to the analytics service. If one of them throws, that is logged, and the others still get the event.
/// </summary>
internal sealed class CompositeMarketingProvider(PlatformServices platform, GameHost host)
{
    /// <summary>
    /// A kit that the platform lacks adds nothing to the array, which stays the same for the life
    /// of this object.
    /// </summary>
    private readonly IMarketingProvider[] providers =
    [
        .. platform.Singular is { } singular ? [new SingularMarketingProvider(singular)] : Array.Empty<IMarketingProvider>(),
        .. platform.AppsFlyer is { } appsFlyer ? [new AppsFlyerMarketingProvider(appsFlyer)] : Array.Empty<IMarketingProvider>(),
    ];

    public bool IsNeeded => providers.Length > 0 || platform.Analytics != null;

    /// <summary>Starts the analytics service in the background.</summary>
    public void StartCounting()
    {
        if (platform.Analytics is { } analytics)
            Run("the start", () => Start(analytics).Forget("Starting the analytics service"));
    }

    /// <summary>
    /// The dictionary is built inside the guarded call, once for each provider. A key given twice
    /// makes ToDictionary throw, which is then reported and not passed to the caller.
    /// </summary>
    public void Event(string name, params (string Key, object Value)[] values) =>
        Tell(name, provider => provider.Event(name, values.ToDictionary(value => value.Key, value => value.Value)));

    /// <summary>Reports to the analytics service only.</summary>
    public void Log(string name, params (string Key, object Value)[] values)
    {
        if (platform.Analytics is { } analytics)
            Run(name, () => analytics.Log(name, values.ToDictionary(value => value.Key, value => value.Value)));
    }

    /// <summary>Reports to all services. The analytics service allows no spaces in names.</summary>
    public void EventAndLog(string name)
    {
        // The marketing services get the name as it is and the analytics service gets underscores:
        // "Ad View" is logged as "Ad_View".
        Event(name);
        Log(name.Replace(' ', '_'));
    }

    public void Purchase(PurchaseInfo info) =>
        Tell("a purchase", provider => info.IsFromWebShop ? provider.DtcPurchase(info) : provider.StorePurchase(info));

    public void AdRevenue(string network, string currency, double revenue) =>
        Tell("an advert's revenue", provider => provider.AdRevenue(network, currency, revenue));

    public void AdDataEvent(string name, string network, string currency, double revenue, params (string Key, object Value)[] extra) =>
        Tell(name, provider => provider.AdDataEvent(name, network, currency, revenue, extra.ToDictionary(value => value.Key, value => value.Value)));

    public void SetCustomUserId(string id)
    {
        Tell("the player's id", provider => provider.SetCustomUserId(id));
        Run("the player's id", () => platform.Analytics?.SetUser(id));
    }

    public void SetConsent(bool isAllowed)
    {
        // The two sides take opposite flags: consent given means LimitDataSharing(false) for the
        // providers, but SetConsent(true) for the analytics service.
        foreach (IMarketingProvider provider in providers)
            Run("the player's consent", () => provider.LimitDataSharing(!isAllowed));
        Run("the player's consent", () => platform.Analytics?.SetConsent(isAllowed));
    }

    private async Task Start(IAnalyticsKit analytics)
    {
        // Both switches wait for this check. If it fails, neither is touched, and the host gets a
        // report.
        if (!await analytics.CheckDependencies())
        {
            host.Report("The analytics service can't start, because this device lacks something that it needs");
            return;
        }

        analytics.SwitchAnalytics(isOn: true);
        analytics.SwitchCrashReports(isOn: true);
    }

    private void Tell(string what, Func<IMarketingProvider, Task> call)
    {
        // Run stands inside the loop, so an exception ends the call to one provider and not the
        // loop.
        foreach (IMarketingProvider provider in providers)
            Run(what, () => call(provider).Forget($"Telling the marketing services of {what}"));
    }

    private void Run(string what, Action call)
    {
        try
        {
            call();
        }
        catch (Exception failure)
        {
            host.Report($"Telling the marketing services of {what} failed", failure);
        }
    }
}
