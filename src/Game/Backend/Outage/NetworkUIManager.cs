using Kestrane.Tarnhold;
using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>Tells the player that the server can't be reached or is under maintenance. Its popups lie above all scenes.</summary>
public sealed class NetworkUIManager : Component
{
    private const string CONNECTION_LOST_POPUP_ID = "connectionLostPopup";
    private const string MAINTENANCE_POPUP_ID = "maintenancePopup";
    private const int ORDER = 3000;

    private Popups popUpsManager = null!;
    private Animator slowServer = null!;
    private ConnectionLostPopup? connectionLost;
    private Client? client;

    /// <summary>True while a popup blocks the game, including its keys.</summary>
    public bool CoversGame =>
        (connectionLost.Exists() && connectionLost.SceneObject.IsActive) || popUpsManager.OpenPopupsAmount > 0;

    /// <summary>The only instance of the program, created by the first call.</summary>
    public static NetworkUIManager Of(GameHost host)
    {
        if (host.Scenes.Find<NetworkUIManager>(includeHidden: true) is { } known)
            return known;

        Rect canvas = host.Scenes.Active.AddCanvas("Network", ORDER);
        canvas.SceneObject.SurviveSceneLoads();
        NetworkUIManager manager = canvas.With<NetworkUIManager>();
        manager.slowServer = canvas.Add(new SlowServerLayout());
        manager.popUpsManager = canvas.With<Popups>();
        return manager;
    }

    /// <summary>Opens the popup whenever calls of this client wait. Its button retries them.</summary>
    public void Follow(Client newClient)
    {
        StopFollowing();
        HideNetworkError();
        client = newClient;
        client.OnNetwrokConnectionUnreachable += OnUnreachable;
        client.OnSessionRevoked += HideNetworkError;
    }

    public async Task ShowNetwokError()
    {
        var popup = await popUpsManager.FindAsync(CONNECTION_LOST_POPUP_ID) as ConnectionLostPopup;

        // Several calls may have requested the popup while it was being created.
        if (connectionLost == null)
        {
            connectionLost = popup;
            connectionLost?.OnRetry.Add(Retry);
        }

        if (client is not { IsSessionRevoked: true })
            connectionLost?.ShowNetwokError(client is { netManager.LacksRoom: true }, client is { KeepsUnanswered: true });
    }

    public async Task ToggleMaintenancePopup(bool toggle)
    {
        if (await popUpsManager.FindAsync(MAINTENANCE_POPUP_ID) is not DynamicPopup popup)
            return;

        if (toggle)
            await popUpsManager.Open(popup);
        else
            popUpsManager.Close(popup);
    }

    public async Task UpdateMaintenancePopup(bool showTimer, int remainingTimeInSeconds, string text)
    {
        if (await popUpsManager.FindAsync(MAINTENANCE_POPUP_ID) is not DynamicPopup popup)
            return;

        string message = text == "" ? MaintenanceLayout.USUAL_TEXT : text;
        if (showTimer)
            popup.Render(isCloseAvailable: false, message, remainingTimeInSeconds);
        else
            popup.Render(isCloseAvailable: false, message);
    }

    public override void Update(float deltaTime) =>
        slowServer.SetFlag(SlowServerLayout.SLOW, client is { netManager.IsSlow: true });

    public override void Destroyed()
    {
        StopFollowing();
        base.Destroyed();
    }

    private void StopFollowing()
    {
        client?.OnNetwrokConnectionUnreachable -= OnUnreachable;
        client?.OnSessionRevoked -= HideNetworkError;
    }

    private void HideNetworkError() => connectionLost?.Hide();

    private void OnUnreachable() => ShowNetwokError().Forget("Telling that the connection is lost");

    private void Retry() => client?.netManager.RetryConnections().Forget("Retrying the connection");
}
