namespace Jorn.Events;

public static class UserIdNullConst
{
    /// <summary>The user id of events that have no user.</summary>
    public const string NullUserId = "_NULL";
}

public interface IUserIdProvider
{
    /// <summary>Returns the current user's id; null when no user is logged in.</summary>
    string? GetUserId();
}

/// <param name="userIdSource">Called on any thread.</param>
public sealed class UserIdProvider(Func<string?> userIdSource) : IUserIdProvider
{
    public string? GetUserId() => userIdSource() is { } userId && !string.IsNullOrWhiteSpace(userId) ? userId : null;
}

public interface IAuthorizedFlagProvider
{
    bool IsAuthorized();
}

/// <param name="authorizedFlagSource">Called on any thread.</param>
public sealed class AuthorizedFlagProvider(Func<bool> authorizedFlagSource) : IAuthorizedFlagProvider
{
    public bool IsAuthorized() => authorizedFlagSource();
}
