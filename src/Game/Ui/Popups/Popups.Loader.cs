using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>The loading popup that covers slow work. All work shares it, and it closes when the last has ended.</summary>
public sealed partial class Popups
{
    private const string LOADING_POPUP_ID = "loading";

    private int loaderPopupRequests;

    /// <summary>
    /// Runs work under the loading popup, which opens at once. A failure is logged, and the caller goes on as after a success. All forms of
    /// <see cref="WithLoader(Task)"/> pass it on instead.
    /// </summary>
    public async Task TryWithLoader(Func<Task> renderAction)
    {
        try
        {
            await WithLoader(AsResult(renderAction));
        }
        catch (Exception error) when (error is not OperationCanceledException)
        {
            Host.Report("Work under the loading popup", error);
            QualityEvents.SendWhole("loading_popup_failed", error);
        }
    }

    /// <summary>
    /// Opens the loading popup only when the work takes longer than the grace time. Without a grace time it is <see cref="TryWithLoader"/>.
    /// </summary>
    public Task WithLoader(Func<Task> renderAction, float graceTime) =>
        graceTime > 0f ? WithLoader(AsResult(renderAction), graceTime) : TryWithLoader(renderAction);

    /// <summary>For work without a result.</summary>
    public Task WithLoader(Task work) => WithLoader(AsResult(() => work));

    public async Task<T> WithLoader<T>(Task<T> task)
    {
        if (task.IsCompleted)
            return await task;

        PopUp? loading = GetLoadingPopup();
        loaderPopupRequests++;
        try
        {
            if (loading != null && loaderPopupRequests == 1)
                Open(loading).Forget("Opening the loading popup");
            return await task;
        }
        finally
        {
            loaderPopupRequests--;
            if (loaderPopupRequests == 0)
                loading?.Deactivate(0f);
        }
    }

    public async Task<T> WithLoader<T>(Task<T> task, float graceTime)
    {
        if (graceTime > 0f)
        {
            using var grace = CancellationTokenSource.CreateLinkedTokenSource(UntilDestroyed);
            if (await Task.WhenAny(task, Clock.Delay(graceTime, grace.Token)) == task)
            {
                grace.Cancel();
                return await task;
            }
        }
        return await WithLoader(task);
    }

    private static async Task<bool> AsResult(Func<Task> renderAction)
    {
        await renderAction();
        return true;
    }

    /// <summary>Creates the popup synchronously, because waiting for it would need the loading popup itself.</summary>
    private PopUp? GetLoadingPopup() => FindKnown(LOADING_POPUP_ID)
        ?? (Host.Assets.Load<ILayout<PopUp>>(LOADING_POPUP_ID).Result is { } layout ? CreatePopup(layout, this) : null);
}
