using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>
/// One stay in the scene of an event: the way there, a match that goes on behind the scenes, and one way back with what was won.
/// Whatever fails meanwhile, the player stands on the board again, and what waited for the visit goes on.
/// </summary>
public abstract partial class SceneVisit<T>(EventFrame frame) : ISceneManager where T : EventCanvas
{
    private const string ERROR_POPUP_ID = "errorPopup";
    private const float SECONDS_BETWEEN_LOOKS = 0.1f;

    private static readonly Board board = new();

    private SocialGame? match;
    private IDisposable? popupsHeld;
    private bool isLeaving, isThere;

    public abstract string SceneId { get; }

    /// <summary>From the press that leads there until everything that was won is granted. The event doesn't end meanwhile.</summary>
    public bool IsRunning { get; private set; }

    protected EventFrame Frame => frame;

    /// <summary>The event's, for the clouds on the way, the canvas and the world behind it, and all that flies there.</summary>
    protected virtual IReadOnlyList<Dictionary<string, object?>>? Images => null;

    /// <summary>There from <see cref="Arrive"/> until the clouds are closed on the way back.</summary>
    protected T Canvas { get; private set; } = null!;

    /// <summary>Leads there. The chain of popups that has brought the player here waits until the visit is over.</summary>
    public async Task Start()
    {
        if (IsRunning)
            return;

        IsRunning = true;
        frame.Energy.BeginVisit();
        popupsHeld = frame.Router.popUps.Hold();
        frame.Router.transitions.OnSceneLoadFail += GiveUp;
        frame.Router.transitions.UpdateTransitionCanvasGraphics(this, Images ?? []).Forget($"Painting the way to {SceneId}");
        await frame.Router.transitions.TranslateToScene(this);
    }

    /// <summary>Leads there, and ends when the player is back, or there was no way in.</summary>
    public async Task Stay()
    {
        await Start();
        while (IsRunning)
            await frame.Clock.Delay(SECONDS_BETWEEN_LOOKS, frame.Router.UntilDestroyed);
    }

    /// <summary>
    /// Once, however many ways out are taken at the same time. Whoever is still on the way there arrives all the same, and has done nothing
    /// yet that would have to be brought home.
    /// </summary>
    /// <param name="reason">For the event's reports.</param>
    public async Task Leave(string reason)
    {
        if (!isThere || isLeaving)
            return;

        isLeaving = true;
        TransitionManager transitions = frame.Router.transitions;
        frame.UiEvents.AddBlocker(this);
        try
        {
            Canvas.controls.IsInteractable = false;
            transitions.OnBeginUseExistingScene += ShowBoard;
            await transitions.TranslateToScene(board);
            await Return(reason);
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            // The server has paid what was won, however little of it was granted here.
            frame.Host.Report($"Coming back from {SceneId}", failure);
            frame.Turns.SettleSoon();
        }
        finally
        {
            transitions.OnBeginUseExistingScene -= ShowBoard;
            frame.UiEvents.RemoveBlocker(this);
            End();
        }
    }

    async Task ISceneManager.OnSceneEnter()
    {
        Canvas = frame.Host.Scenes.Find<T>(includeHidden: true) ?? throw new InvalidOperationException($"{SceneId} has no {typeof(T).Name}.");
        frame.Router.ShowControls(false);
        Canvas.OnBackClicked.Add(() => Leave("backButton").Forget($"Leaving {SceneId}"));
        await Arrive();
        await ShowPictures();

        isThere = true;
        frame.Navigation.AddNavigationHandler(Canvas.popUps);
        frame.Navigation.OnPushNavigateable(Canvas);
        Begin();
    }

    /// <summary>
    /// Behind the clouds: joins the match with <see cref="Follow"/> and fills the scene. When it fails, the player is told, and never left the board.
    /// </summary>
    protected abstract Task Arrive();

    /// <summary>The clouds are about to open.</summary>
    protected virtual void Begin()
    {
    }

    /// <summary>The player sees the board again: grants what was won, and tells the moment that follows.</summary>
    protected abstract Task Return(string reason);

    /// <summary>The match that is played during the visit. It's left with the scene, and a new one in its place is waited for.</summary>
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
        frame.Router.popUps.WithLoader(() => renewal, graceTime: 0f).Forget("Showing that a match is made anew");

    private void ShowBoard(string sceneId)
    {
        if (isThere)
        {
            frame.Navigation.RemoveNavigationHandler(Canvas.popUps);
            frame.Navigation.OnPopNavigateable(Canvas);
            isThere = false;
        }
        frame.Router.ShowControls(true);
    }

    /// <summary>There was no way in.</summary>
    private void GiveUp(string failure)
    {
        ShowBoard(SceneId);
        End();
        frame.Router.popUps.Open(ERROR_POPUP_ID).Forget("Telling that an event can't be visited");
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
        popupsHeld?.Dispose();
        (popupsHeld, isLeaving, IsRunning) = (null, false, false);
    }

    private sealed class Board : ISceneManager
    {
        public string SceneId => TransitionManager.GAME_SCENE_ID;

        public Task OnSceneEnter() => Task.CompletedTask;
    }
}
