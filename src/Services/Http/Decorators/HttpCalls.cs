#pragma warning disable IDE1006 // Named as they are sent.
using Jorn.Metronome;

namespace Brumedo.Http;

public abstract class HttpCallBase(string url, DateTime startTimeUtc, long latencyMs) : IMetronomeEvent
{
    public const string SdkVersionValue = Constants.Version.Value;

    public virtual string SdkName => Constants.SdkName.Value;
    public virtual string SdkVersion => SdkVersionValue;
    public string Url { get; } = url;
    public DateTime StartTimeUtc { get; } = startTimeUtc;
    public long LatencyMs { get; } = latencyMs;
}

public sealed class HttpCall(string url, DateTime startTimeUtc, long latencyMs, int statusCode)
    : HttpCallBase(url, startTimeUtc, latencyMs)
{
    public int StatusCode { get; } = statusCode;
}

public sealed class HttpCallFailed(string url, DateTime startTimeUtc, long latencyMs, Exception exception)
    : HttpCallBase(url, startTimeUtc, latencyMs)
{
    public Exception Exception { get; } = exception;
}

public abstract class HttpCallBaseV2(string url, DateTime startTimeUtc, long latencyMs) : IMetronomeEventV2
{
    public abstract string event_type { get; }
    public virtual string sdk_name => Constants.SdkName.Value;
    public virtual string sdk_version => Constants.Version.Value;
    public virtual string SdkName => sdk_name;
    public virtual string SdkVersion => sdk_version;
    public string url { get; } = url;
    public DateTime start_time_utc { get; } = startTimeUtc;
    public long latency_ms { get; } = latencyMs;
}

public sealed class HttpCallV2(string url, DateTime startTimeUtc, long latencyMs, int statusCode)
    : HttpCallBaseV2(url, startTimeUtc, latencyMs)
{
    public override string event_type => "http_call";
    public int status_code { get; } = statusCode;
}

public sealed class HttpCallFailedV2(string url, DateTime startTimeUtc, long latencyMs, Exception exception)
    : HttpCallBaseV2(url, startTimeUtc, latencyMs)
{
    public override string event_type => "http_call_failed";
    public Exception exception { get; } = exception;
}
