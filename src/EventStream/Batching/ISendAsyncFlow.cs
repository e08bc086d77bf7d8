namespace Jorn.Events.Batching;

public enum SendAsyncMode
{
    /// <summary>Stores the event under the current user, or without a user when there is none.</summary>
    Default,
    SkipUserId,

    /// <summary>Fails when there is no current user.</summary>
    DoNotSkipUserId
}

/// <summary>Stores and sends events that have been processed.</summary>
public interface ISendAsyncFlow<T> : IPausable
{
    Task SendAsync(T eventToSend, SendAsyncMode mode);

    /// <returns>Whether nothing is left to send.</returns>
    Task<bool> FlushAsync();
}
