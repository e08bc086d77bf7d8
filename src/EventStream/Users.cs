namespace Jorn.Events;

public static class UserIdNullConst
{
    /// <summary>Events without a user are filed under it.</summary>
    public const string NullUserId = "_NULL";
}

public interface IUserIdProvider
{
    /// <summary>Null when nobody is logged in.</summary>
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
