namespace Kestrane.Ombrix;

/// <summary>The game waits for the server. The only way out is another attempt.</summary>
public sealed class ConnectionLostPopup : PopUp
{
    [SceneData] internal Button retry = null!;

    /// <summary>The popup has gone; it comes back if the attempt is in vain.</summary>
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

    public void ShowNetwokError() => this.Show();

    /// <summary>The back key doesn't bring the server back.</summary>
    public override void OnNavigation()
    {
    }
}
