namespace Kestrane.Ombrix;

/// <summary>A view with buttons by which players invite others to the game.</summary>
public interface IInviteHandler
{
    string InviteHandlerId { get; }

    /// <summary>With the name of the place where the button stands.</summary>
    event Action<string>? OnGeneralInviteButtonClicked;
    event Action<string>? OnMessengerInviteButtonClicked;

    void OnMessengerInstalled(bool isMessengerInstalled);
}
