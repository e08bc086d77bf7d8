namespace Brumedo.Loyalty.Configuration;

/// <summary>A question that only the game can answer.</summary>
public interface ILoyaltyCondition
{
    Task<bool> EnsureAsync(CancellationToken cancellation);
}

/// <summary>The same about something.</summary>
public interface ILoyaltyCondition<in T>
{
    Task<bool> EnsureAsync(T data, CancellationToken cancellation);
}
