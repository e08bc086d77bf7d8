namespace Jorn.Events.Batching;

/// <summary>Determines the user id under which an event is stored.</summary>
internal sealed class UserIds(IUserIdProvider provider, int maxLength)
{
    public string Get(SendAsyncMode mode) => mode switch
    {
        SendAsyncMode.SkipUserId => UserIdNullConst.NullUserId,
        SendAsyncMode.DoNotSkipUserId => GetCurrent() ?? throw new InvalidOperationException("Could not obtain user id."),
        _ => GetCurrent() ?? UserIdNullConst.NullUserId
    };

    public string? GetCurrent()
    {
        string? userId = provider.GetUserId();
        return userId?.Length > maxLength
            ? throw new InvalidOperationException("Implementation of IUserIdProvider return user id of not supported length. " +
                $"UserId could not exceed {maxLength} symbols.")
            : userId;
    }
}
