namespace Kestrane.Ombrix;

/// <summary>A view with buttons by which players invite others to the game.</summary>
public interface IInviteHandler
{
    string InviteHandlerId { get; }

    /// <summary>Raised with the name of the button's place, for reports.</summary>
    event Action<string>? OnGeneralInviteButtonClicked;
    event Action<string>? OnMessengerInviteButtonClicked;

    void OnMessengerInstalled(bool isMessengerInstalled);
}
