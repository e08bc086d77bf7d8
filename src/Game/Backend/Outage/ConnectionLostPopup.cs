namespace Kestrane.Ombrix;

/// <summary>Says that the server can't be reached. The player can only try again.</summary>
public sealed class ConnectionLostPopup : PopUp
{
    private const string
        UNREACHABLE = "The islands can't be reached right now.",
        NO_ROOM = "There is no room left to save your islands. Free some space on this device, then try again.",
        KEPT = "What you have done is kept for a day, even if you close the game.",
        NOT_KEPT = "Keep the game open until then: what you did last isn't saved yet.";

    [SceneData] internal Button retry = null!;
    [SceneData] internal Label title = null!, text = null!;

    /// <summary>The popup has closed. It opens again if the retry fails.</summary>
    public readonly SceneEvent OnRetry = new();

    public override void Created()
    {
        base.Created();
        retry.OnClick.Add(() =>
        {
            this.Hide();
            OnRetry.Raise();
        });
    }

    /// <param name="lacksRoom">The server is reachable, but its disk is full.</param>
    /// <param name="isKept">Waiting calls are on the disk, so they survive the end of the game.</param>
    public void ShowNetwokError(bool lacksRoom, bool isKept)
    {
        title.Text = lacksRoom ? "No room left" : "Connection lost";
        text.Text = $"{(lacksRoom ? NO_ROOM : UNREACHABLE)} {(isKept ? KEPT : NOT_KEPT)}";
        this.Show();
    }

    /// <summary>The back key doesn't close the popup.</summary>
    public override void OnNavigation()
    {
    }
}
