namespace Kestrane.Tarnhold;

/// <summary>Shows the popups of links one at a time, while the player is on the board with no popup open.</summary>
internal sealed class DeepLinkPopupQueue(QuietBoard board, GameHost host) : IFeature, IDisposable
{
    /// <summary>The pause before a popup opens, in which another one may still open first.</summary>
    private const float CONDITIONS_CONFIRMATION_DELAY = 1.1f;

    private readonly List<IDeepLinkHandler> pendingHandlers = [];
    private readonly CancellationTokenSource end = new();
    private Task showing = Task.CompletedTask;

    public bool IsIdle => pendingHandlers.Count == 0 && showing.IsCompleted;

    /// <summary>A handler that is already queued keeps its place.</summary>
    public void Add(IDeepLinkHandler handler)
    {
        if (!pendingHandlers.Contains(handler))
            pendingHandlers.Add(handler);
        if (showing.IsCompleted)
            (showing = ShowAll()).Forget("Showing the popups of links");
    }

    public void Dispose()
    {
        pendingHandlers.Clear();
        end.Cancel();
    }

    private async Task ShowAll()
    {
        while (pendingHandlers.Count > 0)
        {
            await host.Clock.WaitWhile(() => !board.IsQuiet, end.Token);
            await host.Clock.Delay(CONDITIONS_CONFIRMATION_DELAY, end.Token);
            if (board.IsQuiet)
                await ShowNextValidPopup();
        }
    }

    private async Task ShowNextValidPopup()
    {
        while (pendingHandlers is [var next, ..])
        {
            pendingHandlers.RemoveAt(0);
            if (!next.IsTokenValid())
                continue;

            try
            {
                await next.ShowPopupAsync();
            }
            catch (Exception failure) when (failure is not OperationCanceledException)
            {
                host.Report($"[DeepLinkPopupQueue] Failed to show {next.DeeplinkType} link", failure);
            }

            return;
        }
    }
}
