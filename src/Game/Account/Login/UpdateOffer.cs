/*
 * Compares the installed version with the server's title data and, if need be, holds up the login
 * with a popup. CheckForNewVersion decides whether to ask, AskForUpdate runs the popup and its
 * reports, and PerformVrellUpdate downloads and installs through the store. Without a store
 * updater, a web page opens instead. The login's loader stands still while the popup is open.
 */
using Kestrane.Ombrix;
using Kestrane.Platform;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>Offers an update when the server knows a newer version, and requires it when the server no longer supports this one.</summary>
internal sealed class UpdateOffer(LoginManager login, LoginReports reports, Client client, PlatformServices platform)
{
    private const string UPDATE_APP_POPUP_ID = "updateAppPopup";
    private const string UPDATE_APPLICATION_KEY = "update_application";
    private const string UPDATE_PAGE = "pages/update.html";
    private const string PREFERRED_UPDATE_FLOW_KEY = "PreferredUpdateFlow";

    public async Task CheckForNewVersion()
    {
        Dictionary<string, string> values = await client.LoadTitleData([UPDATE_APPLICATION_KEY]);
        UpdateApplication wanted = Json.Read<UpdateApplication>(values[UPDATE_APPLICATION_KEY])!;
        // Must come before the check of the oldest version: it overwrites both flags, and would
        // otherwise lift the duty to update from an unsupported version.
        ApplyPreferredFlow(wanted);

        var installed = Version.Parse(login.Host.App.Version);
        var required = Version.Parse(wanted.vrell_version);
        // An empty oldest_version means no lower limit. Versions compare number by number, so
        // 1.10.0 is newer than 1.9.0. Malformed text makes Version.Parse throw.
        bool isServed = wanted.oldest_version == "" || installed >= Version.Parse(wanted.oldest_version);
        wanted.must_update |= !isServed;
        VrellUpdateManager? store = platform.AppUpdates is { } updater ? new VrellUpdateManager(updater, login.Host) : null;
        bool isOffered = store == null || await store.CheckAppUpdate();
        // With 1.3.0 installed, 1.4.0 wanted and 1.2.0 the oldest served, the popup appears only
        // if one of the flags is set. Below 1.2.0, must_update is already true, so neither flags
        // nor versions end the check here.
        if (!isOffered || isServed && installed >= required || !(wanted.must_update || wanted.should_update))
            return;

        await AskForUpdate(store, wanted, required.ToString());
    }

    /// <param name="store">Null where the player downloads the new version from a web page and installs it themselves.</param>
    private async Task AskForUpdate(VrellUpdateManager? store, UpdateApplication wanted, string version)
    {
        DynamicPopup popup = await login.popups.FindOrThrow<DynamicPopup>(UPDATE_APP_POPUP_ID);
        // Named functions, so that the finally block can detach the same handlers from the popup.
        void Confirm(string action) => Install(action).Forget("Updating the game");
        void Cancel(string action) => ReportClosed(action);

        popup.OnConfirmClicked += Confirm;
        popup.OnCancelClicked += Cancel;
        popup.Render(!wanted.must_update, false, true, wanted.must_update ? wanted.must_update_text : wanted.should_update_text);
        reports.Send(LoginReports.VERSION_UPDATE_POPUP_OPENED, version);
        login.OnVersionUpdatePopupOpened.Raise();
        login.loaderLine.Speed = 0f;

        try
        {
            await login.popups.OpenAndBlockUntilDeactivated(popup);
            // Only an optional update gets past this point and sets the loader moving again.
            if (wanted.must_update)
                await login.Never();
        }
        finally
        {
            popup.OnConfirmClicked -= Confirm;
            popup.OnCancelClicked -= Cancel;
        }

        login.loaderLine.Speed = 1f;

        async Task Install(string action)
        {
            // The web page gives no result, so closing is reported at once. With a store, it is
            // reported only after a successful installation.
            if (store == null)
                login.OpenPage(UPDATE_PAGE);
            if (store == null || await PerformVrellUpdate(store, popup))
                ReportClosed(action);
        }

        void ReportClosed(string action)
        {
            reports.Send(LoginReports.VERSION_UPDATE_POPUP_CLOSED, version, action);
            login.OnVersionUpdatePopupClosed.Raise(action);
        }
    }

    private async Task<bool> PerformVrellUpdate(VrellUpdateManager manager, DynamicPopup popup)
    {
        // A download that is already complete, perhaps from an earlier try, isn't repeated.
        if (manager.Status != VrellUpdateStatus.ReadyToInstallUpdate)
        {
            popup.UpdateConfirmButton(false, "Downloading...");
            await login.popups.TryWithLoader(manager.PreLoadUpdate);
        }

        bool isInstalled = manager.Status == VrellUpdateStatus.ReadyToInstallUpdate && await manager.PerformUpdate(true);
        // Reads the status afresh, because the download or the installation may have changed it.
        popup.UpdateConfirmButton(true, manager.Status == VrellUpdateStatus.ReadyToInstallUpdate ? "Install" : "Retry");
        return isInstalled;
    }

    /// <summary>Applies the preference by which testers choose the kind of update.</summary>
    private void ApplyPreferredFlow(UpdateApplication wanted)
    {
        if (!login.Host.Preferences.Has(PREFERRED_UPDATE_FLOW_KEY))
            return;

        // "MustUpdate" sets only the first flag and "ShouldUpdate" only the second; any other text
        // clears both.
        string flow = login.Host.Preferences.GetText(PREFERRED_UPDATE_FLOW_KEY);
        wanted.must_update = flow == "MustUpdate";
        wanted.should_update = flow == "ShouldUpdate";
    }

    private sealed class UpdateApplication
    {
        public bool must_update, should_update;
        public string must_update_text = "", should_update_text = "", vrell_version = "", oldest_version = "";
    }
}
