using Nakama;

namespace Kestrane.Tolvik;

/// <summary>What comes in on the line: on a thread of its own, and handled on the game's.</summary>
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

        // What is sent to a match gets no answer of its own; that the match is gone comes this way.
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
