using Nakama;

namespace Kestrane.Tolvik;

/// <summary>The connection's incoming messages. They arrive on a thread of their own, and are handled on the game's.</summary>
public sealed partial class SocketWrapper
{
    private void Subscribe(ISocket line)
    {
        line.Closed += PostClosed;
        line.ReceivedError += PostError;
        line.ReceivedMatchState += PostMatchState;
        line.ReceivedNotification += PostNotification;
        line.ReceivedStatusPresence += PostPresence;
    }

    private void Unsubscribe(ISocket line)
    {
        line.Closed -= PostClosed;
        line.ReceivedError -= PostError;
        line.ReceivedMatchState -= PostMatchState;
        line.ReceivedNotification -= PostNotification;
        line.ReceivedStatusPresence -= PostPresence;
    }

    private void PostClosed(string reason) => Post(() => OnClosed(reason));
    private void PostError(Exception error) => Post(() => OnError(error));
    private void PostMatchState(IMatchState state) => Post(() => ReceiveMatchState(state));
    private void PostNotification(IApiNotification notification) => Post(() => Receive(notification));
    private void PostPresence(IStatusPresenceEvent presence) => Post(() => Receive(presence));

    private void Post(Action handler)
    {
        if (gameThread == null)
            handler();
        else
            gameThread.Post(_ => HandleUnlessDisposed(handler), null);
    }

    private void HandleUnlessDisposed(Action handler)
    {
        if (!disposal.IsCancellationRequested)
            handler();
    }

    private void OnClosed(string reason)
    {
        SendEvent("socket_closed", message: reason);

        if (!sessionRevoked)
            OnNotificationsMissed?.Invoke();
    }

    private void OnError(Exception error)
    {
        if (error is OperationCanceledException)
            return;

        SendEvent("socket_error", error);
        RevokeIfTokenInvalid(error);

        // Messages to a match have no reply of their own, so a lost match is reported here.
        if (IsMatchLost(error))
            EndMatch();
    }

    private void Receive(IApiNotification notification)
    {
        if (notification.Code >= 0)
            OnNotification?.Invoke(notification);
        else if (notification.Code == LOGGED_IN_ELSEWHERE)
            Revoke();
    }

    private void Receive(IStatusPresenceEvent presence) =>
        OnPresence?.Invoke([.. presence.Joins.Select(user => user.UserId)], [.. presence.Leaves.Select(user => user.UserId)]);
}
