namespace Brumedo.Loyalty.Configuration;

/// <summary>A question that only the game can answer.</summary>
public interface ILoyaltyCondition
{
    Task<bool> EnsureAsync(CancellationToken cancellation);
}

/// <summary>An <see cref="ILoyaltyCondition"/> about a value.</summary>
public interface ILoyaltyCondition<in T>
{
    Task<bool> EnsureAsync(T data, CancellationToken cancellation);
}
