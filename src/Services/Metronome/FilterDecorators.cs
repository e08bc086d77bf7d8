/*
 * Filters reports by SDK name before they reach an inner metronome. Both decorators keep a set of
 * names, look up each report with GetSdkName, and tell the inner metronome when names are added.
 * They are metronomes themselves, so they can be nested.
 */
#pragma warning disable IDE1006 // Named as they are sent.
namespace Jorn.Metronome;

/// <summary>Drops the reports of some services, and passes on all others.</summary>
public sealed class BlackListDecorator(IMetronome metronome) : IMetronome
{
    private readonly HashSet<string> filters = [];

    public BlackListDecorator AddSdkToBlackList(params string[] sdkNames)
    {
        filters.UnionWith(sdkNames);
        // Goes straight to the inner metronome, past the filter. The event lists the names of this
        // call, not the whole set.
        metronome.Publish(new SdkBlacklistedEvent { filtered_sdk_names = sdkNames });
        return this;
    }

    public void Publish(IMetronomeEvent e)
    {
        // The comparison is exact, including upper and lower case.
        if (!filters.Contains(e.GetSdkName()))
            metronome.Publish(e);
    }
}

/// <summary>Passes on the reports of some services, and drops all others.</summary>
public sealed class WhiteListDecorator(IMetronome metronome) : IMetronome
{
    private readonly HashSet<string> filters = [];

    public WhiteListDecorator AddSdkToWhiteList(params string[] sdkNames)
    {
        filters.UnionWith(sdkNames);
        // Publish of this class would drop the event unless the metronome's own name had been
        // added, so it is sent directly.
        metronome.Publish(new SdkWhitelistedEvent { filtered_sdk_names = sdkNames });
        return this;
    }

    public void Publish(IMetronomeEvent e)
    {
        // While the set is empty, no report gets through.
        if (filters.Contains(e.GetSdkName()))
            metronome.Publish(e);
    }
}

internal abstract class BaseEvent : IMetronomeEventV2
{
    public string[] filtered_sdk_names = [];

    public string sdk_name => Abstractions.Constants.SdkName.Value;
    public string sdk_version => Abstractions.Constants.Version.Value;
    public string SdkName => sdk_name;
    public string SdkVersion => sdk_version;
    public abstract string event_type { get; }
}

internal sealed class SdkBlacklistedEvent : BaseEvent
{
    public override string event_type => "sdk_blacklisted_event";
}

internal sealed class SdkWhitelistedEvent : BaseEvent
{
    public override string event_type => "sdk_whitelisted_event";
}
