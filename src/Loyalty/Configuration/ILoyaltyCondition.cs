namespace Brumedo.Loyalty.Configuration;

/// <summary>A question that the game answers.</summary>
public interface ILoyaltyCondition
{
    Task<bool> EnsureAsync(CancellationToken cancellation);
}

/// <summary>A question about a value, which the game answers.</summary>
public interface ILoyaltyCondition<in T>
{
    Task<bool> EnsureAsync(T data, CancellationToken cancellation);
}
