using Brumedo.Loyalty.Exceptions;
using Vantry;

namespace Brumedo.Loyalty.Status;

internal sealed class LoyaltyStatus(ILoyaltyStatusApi statusApi, string studioCode, string studioUserId) : ILoyaltyStatus
{
    private readonly Lock refreshGate = new();
    private Task refreshTask = Task.CompletedTask;

    public event Action<LoyaltyStatusInfo>? Changed;
    public event Action<int>? RedeemPointsChanged;

    public LoyaltyStatusInfo Current { get; private set; } = LoyaltyStatusInfo.Empty;

    public Task RefreshAsync(CancellationToken cancellation = default)
    {
        if (cancellation.IsCancellationRequested)
            return Task.FromCanceled(cancellation);

        lock (refreshGate)
        {
            if (refreshTask.IsCompleted)
                refreshTask = Refresh(cancellation);
            return refreshTask;
        }
    }

    private async Task Refresh(CancellationToken cancellation)
    {
        try
        {
            LoyaltyStatusInfo fresh = await statusApi
                .GetCurrentStatusAsync(studioCode, studioUserId, cancellation).ConfigureAwait(false);
            int pointsBefore = Current.RedeemPoints;
            Current = fresh;
            Changed?.Invoke(fresh);
            if (fresh.RedeemPoints != pointsBefore)
                RedeemPointsChanged?.Invoke(fresh.RedeemPoints);
        }
        catch (Exception failure) when (failure is not (OperationCanceledException or LoyaltyException))
        {
            throw new LoyaltyException(LoyaltyOperations.StatusRefresh, LoyaltyOperations.StatusRefreshErrorMessage, failure);
        }
    }
}

public static class LoyaltyStatusExtensions
{
    /// <summary>Refreshes the status in the background. A failure is only logged, because the next refresh corrects it.</summary>
    public static async void RefreshSafeAsync(this ILoyaltyStatus status, CancellationToken cancellation = default)
    {
        try
        {
            await status.RefreshAsync(cancellation).ConfigureAwait(false);
        }
        catch (Exception failure)
        {
            LogManager.Default.GetLogger(nameof(LoyaltyStatus)).Warn("The status stays as it was.", failure);
        }
    }
}
