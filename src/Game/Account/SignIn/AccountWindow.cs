using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Lets the player sign in and change the passphrase in popups of the game.</summary>
/// <param name="findPopups">Finds the popups of the current screen: the login's or the board's.</param>
/// <param name="beginIsland">Makes sure that there is an island, to which a new account then leads.</param>
internal sealed class AccountWindow(Func<Popups> findPopups, Func<Task> beginIsland, GameHost host) : IAccountWindow
{
    private const string LOADING_POPUP_ID = "loading";

    public async Task SignIn(Func<string, string, bool, Task<string?>> enter)
    {
        Popups popups = findPopups();
        AccountPopup popup = await popups.FindOrThrow<AccountPopup>(AccountLayout.ID);
        popup.WhileOpen(popup.OnEnterClick, () => Send(isNew: false)).WhileOpen(popup.OnJoinClick, () => Send(isNew: true));
        await Show(popup, popups);

        void Send(bool isNew)
        {
            (string name, string passphrase) = (popup.PlayerName, popup.Passphrase);
            Submit(popup, () => enter(name, passphrase, isNew), isNew ? beginIsland : null).Forget("Signing in");
        }
    }

    public async Task ChangePassphrase(string name, Func<string, Task<string?>> change)
    {
        Popups popups = findPopups();
        AccountPopup popup = await popups.FindOrThrow<AccountPopup>(PassphraseLayout.ID);
        popup.WhileOpen(popup.OnEnterClick, () =>
        {
            string passphrase = popup.Passphrase;
            Submit(popup, () => change(passphrase)).Forget("Changing the passphrase");
        });
        await Show(popup, popups);
    }

    /// <summary>
    /// Closes the loading popup while the sign-in is open, because it would cover it. Waits a frame, because the caller may only just be opening it.
    /// </summary>
    private async Task Show(PopUp popup, Popups popups)
    {
        await host.Clock.NextFrame(popups.UntilDestroyed);
        PopUp? loading = popups.OpenPopups.FirstOrDefault(open => open.id == LOADING_POPUP_ID);
        if (loading != null)
            popups.Close(loading);

        await popups.OpenAndBlockUntilDeactivated(popup);
        if (loading != null)
            popups.Open(loading).Forget("Reopening the loading popup after a sign-in");
    }

    private async Task Submit(AccountPopup popup, Func<Task<string?>> send, Func<Task>? prepare = null)
    {
        popup.SetUsable(false);
        try
        {
            await (prepare?.Invoke() ?? Task.CompletedTask);
            Task<string?> answer = Task.Run(send);
            host.HoldClockFor(answer);
            if (await answer is { } mistake)
                popup.Say(mistake);
            else
                popup.Close();
        }
        catch (TolvikException crowd) when (crowd.error == TolvikErrorCode.Crowded)
        {
            popup.Say(CrowdedLayout.TEXT);
        }
        finally
        {
            popup.SetUsable(true);
        }
    }
}
