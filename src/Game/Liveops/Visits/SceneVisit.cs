using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// A visit to an event's scene: the journey there, a match that runs behind the scene, and the way back with the prizes.
/// Whatever fails, the player returns to the board, and popups that waited for the visit go on.
/// </summary>
public abstract partial class SceneVisit<T>(EventFrame frame) : ISceneManager where T : EventCanvas
{
    private const float SECONDS_BETWEEN_LOOKS = 0.1f;

    private static readonly Board board = new();

    private SocialGame? match;
    private IDisposable? popupsHeld;
    private bool isLeaving, isThere;

    public abstract string SceneId { get; }

    /// <summary>True from the press that leads to the scene until all prizes are granted. The event doesn't end meanwhile.</summary>
    public bool IsRunning { get; private set; }

    protected EventFrame Frame => frame;

    /// <summary>The event's pictures, for the clouds on the way, the canvas, the scene, and everything that flies there.</summary>
    protected virtual IReadOnlyList<Dictionary<string, object?>>? Images => null;

    /// <summary>Set from <see cref="Arrive"/> until the clouds have closed on the way back.</summary>
    protected T Canvas { get; private set; } = null!;

    /// <summary>The player's balances on arrival, to check them against the server's when everything is granted.</summary>
    protected Dictionary<string, long> BankAtStart { get; private set; } = [];

    /// <summary>Opens the scene. The chain of popups that led here waits until the visit is over.</summary>
    public async Task Start()
    {
        if (IsRunning)
            return;

        IsRunning = true;
        frame.Energy.BeginVisit();
        frame.Router.BeginVisit(this);
        popupsHeld = frame.Router.popUps.Hold();
        frame.Router.transitions.OnSceneLoadFail += GiveUp;
        frame.Router.transitions.UpdateTransitionCanvasGraphics(this, Images ?? []).Forget($"Showing the event's pictures on the way to {SceneId}");
        await frame.Router.transitions.TranslateToScene(this);
    }

    /// <summary>Opens the scene, and ends when the player is back, or the scene couldn't be opened.</summary>
    public async Task Stay()
    {
        await Start();
        while (IsRunning)
            await frame.Clock.Delay(SECONDS_BETWEEN_LOOKS, frame.Router.UntilDestroyed);
    }

    /// <summary>
    /// Leaves the scene, once, even when several exits are used at the same time. A player who is still on the way there arrives all the same:
    /// no prizes have been won yet.
    /// </summary>
    /// <param name="reason">The reason, for the event's reports.</param>
    /// <param name="hasFailed">The server has failed, and the player can't go on. They are told when they are back.</param>
    public async Task Leave(string reason, bool hasFailed = false)
    {
        if (!isThere || isLeaving)
            return;

        isLeaving = true;
        if (IsCutShort && reason != ENDED)
        {
            await TellEnd(look.Dye, look.Picture, canPlayOn: false);
            hasFailed = false;
        }

        match?.IsClosed = IsMatchClosed;
        TransitionManager transitions = frame.Router.transitions;
        frame.UiEvents.AddBlocker(this);
        try
        {
            Canvas.EndRounds();
            Canvas.controls.IsInteractable = false;
            transitions.OnBeginUseExistingScene += ShowBoard;
            await transitions.TranslateToScene(board);
            await Return(reason);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            // The server has already paid the prizes, even those that weren't granted here.
            frame.Host.Report($"Coming back from {SceneId}", failure);
            frame.Turns.SettleSoon();
        }
        finally
        {
            transitions.OnBeginUseExistingScene -= ShowBoard;
            End();
            frame.UiEvents.RemoveBlocker(this);
        }

        if (hasFailed)
            await frame.Router.popUps.Open(ErrorLayout.ID);
    }

    async Task ISceneManager.OnSceneEnter()
    {
        Canvas = frame.Host.Scenes.Find<T>(includeHidden: true) ?? throw new InvalidOperationException($"{SceneId} has no {typeof(T).Name}.");
        frame.Router.ShowControls(false, this);
        Canvas.OnBackClicked.Add(() => GoBack().Forget($"Leaving {SceneId}"));
        BankAtStart = frame.Player.virtualCurrency;
        await Arrive();
        await ShowPictures();

        isThere = true;
        frame.Navigation.AddNavigationHandler(Canvas.popUps);
        frame.Navigation.OnPushNavigateable(Canvas);
        Begin();
    }

    /// <summary>
    /// Joins the match with <see cref="Follow"/> and fills the scene, behind the clouds. When this fails, the player stays on the board and is told.
    /// </summary>
    protected abstract Task Arrive();

    /// <summary>Called when the clouds are about to open.</summary>
    protected virtual void Begin()
    {
    }

    /// <summary>Called when the player is back on the board: grants the prizes, and raises the moment that follows.</summary>
    protected abstract Task Return(string reason);

    /// <summary>
    /// Sets the match that is played during the visit. It ends with the scene; if it is terminated earlier, the player waits for a new one.
    /// </summary>
    protected void Follow(SocialGame joined)
    {
        match = joined;
        joined.OnMatchTerminate += ShowRenewal;
    }

    private Task ShowPictures()
    {
        foreach (PrizeGranter granter in Canvas.SceneObject.GetAllBelow<PrizeGranter>())
            foreach (string code in granter.prizes.Select(prize => prize.PrizeId).ToArray())
                if (frame.Catalog.GetCurrencyDynamicImages(code) is { Count: > 0 } images)
                    granter.Dress(code, images);

        return Canvas.ShowPictures(Images);
    }

    private void ShowRenewal(Task renewal) =>
        frame.Router.popUps.TryWithLoader(() => renewal).Forget("Waiting for a new match");

    private void ShowBoard(string sceneId)
    {
        if (isThere)
        {
            frame.Navigation.RemoveNavigationHandler(Canvas.popUps);
            frame.Navigation.OnPopNavigateable(Canvas);
            isThere = false;
        }
        frame.Router.ShowControls(true, this);
    }

    /// <summary>Returns to the board when the scene couldn't be opened.</summary>
    private void GiveUp(string failure)
    {
        ShowBoard(SceneId);
        End();
        frame.Router.popUps.Open(ErrorLayout.ID).Forget("Opening the error popup after a failed visit");
    }

    private void End()
    {
        frame.Router.transitions.OnSceneLoadFail -= GiveUp;
        if (match != null)
        {
            match.OnMatchTerminate -= ShowRenewal;
            match.LeaveMatch();
            match = null;
        }
        frame.Energy.EndVisit();
        frame.Router.EndVisit(this);
        popupsHeld?.Dispose();
        (popupsHeld, isLeaving, IsRunning) = (null, false, false);
    }

    private sealed class Board : ISceneManager
    {
        public string SceneId => TransitionManager.GAME_SCENE_ID;

        public Task OnSceneEnter() => Task.CompletedTask;
    }
}
