namespace Jorn.Events.Sending;

/// <summary>The server's response to a batch that it has accepted.</summary>
public sealed class SendResponseDto
{
    public string? Result;
    public string? IpCountry;
    public string? Details;
}

/// <summary>Either a response or an error.</summary>
public readonly record struct JornEventSenderResult(bool Success, SendResponseDto? Response, Exception? Exception);

/// <summary>A batch that couldn't be sent.</summary>
public sealed record JornEventStreamSendFailedDto(EventsBatchBase Batch, SendResponseDto? Response, Exception? Exception);
