using Kestrane.Ombrix;
using Kestrane.Tolvik;
using Stop = Kestrane.Tolvik.TrailPrize;
using TrailPrize = Kestrane.Ombrix.TrailPrize;

namespace Kestrane.Tarnhold;

/// <summary>
/// Turns of an event's wheel during a visit: what they cost, when they may be played, and what they bring. Derived classes define how the
/// player moves.
/// </summary>
public abstract partial class WheelGame<TCanvas>(EventFrame frame, TitleData titleData) where TCanvas : WheelCanvas
{
    private const string TRAIL_SPIN_FAILED_ERROR = "trail_spin_failed";

    /// <summary>The bet of the current visit. The next visit may be on another level, with other bets.</summary>
    private Bet? bet;

    /// <summary>The prizes of this visit, which are granted on the way back.</summary>
    public PrizeBank PrizeBank { get; private set; } = new();

    public bool IsTurnInProgress { get; private set; }

    protected EventFrame Frame => frame;
    protected Player Player => frame.Player;

    /// <summary>The canvas of the current or last visit.</summary>
    protected TCanvas Canvas { get; private set; } = null!;
    protected WheelControls Wheel { get; private set; } = null!;
    protected abstract ITrailEvent Run { get; }

    /// <summary>No more turns can be played in this visit.</summary>
    protected bool IsOver { get; set; }

    /// <summary>Another turn follows without a further press.</summary>
    protected virtual bool IsNextTurnWanted => Wheel.IsAutoPlayOn;
    protected long Tokens => Player.GetCurrency(Run.CurrencyId);
    protected Bet Bet => bet!;

    /// <summary>The player has enough spins for the smallest bet.</summary>
    public bool HasSpins => Tokens >= Bet.Smallest;

    /// <summary>Prepares the wheel for a new scene, before the player can press anything.</summary>
    protected void Begin(TCanvas canvas)
    {
        WheelControls wheel = canvas.wheel;
        (Canvas, Wheel, IsOver, IsTurnInProgress) = (canvas, wheel, false, false);
        PrizeBank = new PrizeBank(new HashSet<string> { Run.CurrencyId });
        bet = new Bet(
            titleData, frame.Preferences, Run.BetConfigKey, Tokens, Player.GetLevel(), isInTutorial: false, showMaxPossibleBetAsHigh: true);
        wheel.wheel.Render(Run.TrailGameConfig.wheel_slice_results, Bet.value);
        wheel.tokensCounter.SetValue(Tokens, 0);
        wheel.RenderBet(Bet, Tokens);
        ShowContent();
        wheel.spinButton.SetIsAutoPlayAllowed(true);
        wheel.spinButton.OnButtonClicked += SpinClicked;
        wheel.spinButton.OnAutoPlayOn.Add(AutoPlayTurnedOn);
        wheel.spinButton.OnAutoPlayOff.Add(() => Send("autoplay_turned_off"));
        wheel.betButton.OnClick.Add(BetClicked);
        Player.OnVcUpdated += SpinTokensChanged;
        frame.Router.popUps.OnTriggerPopup += FollowOffer;
    }

    /// <summary>Cleans up when the scene is about to close, or never opened.</summary>
    protected void End()
    {
        Player.OnVcUpdated -= SpinTokensChanged;
        frame.Router.popUps.OnTriggerPopup -= FollowOffer;
    }

    /// <summary>Asks the server for the result, and computes the stops on the way.</summary>
    protected abstract Task<(int Steps, List<Stop> Stops)> StartSpin(int bet);

    /// <summary>Moves to all stops, one after the other, and grants their prizes.</summary>
    protected abstract Task PerformPlayerMovement(IReadOnlyList<TrailPrize> stops, int bet, int spinResult);

    /// <summary>Joins a new match, and shows the server's state. False when the visit can't go on.</summary>
    protected abstract Task<bool> JoinAnew();

    /// <summary>Locks or unlocks the controls other than the wheel.</summary>
    protected abstract void SetSceneInteractable(bool isInteractable);

    /// <summary>Called after the last turn.</summary>
    protected abstract Task Finish();

    /// <summary>Shows what other players have done meanwhile, before the next turn.</summary>
    protected virtual Task PlayOthers() => Task.CompletedTask;

    protected void SpinClicked() => SpinWhileWanted().Forget("Turning a wheel");

    /// <summary>Runs a turn with the controls locked. They are unlocked afterwards, even when the turn fails.</summary>
    /// <param name="error">The name of the error in the report of a failure.</param>
    protected async Task PlayTurn(Func<Task> turn, string error = TRAIL_SPIN_FAILED_ERROR)
    {
        IsTurnInProgress = frame.Host.App.KeepsScreenOn = true;
        SetBusy(true);
        try
        {
            await turn();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            frame.Host.Report("Turning the wheel", failure);
            Reports.Send("error", error, ("error_message", failure.Message));
            if (Wheel.Exists())
                Wheel.TurnAutoPlayOff();
            IsOver |= !await Recover();
        }
        finally
        {
            IsTurnInProgress = frame.Host.App.KeepsScreenOn = false;
            if (Wheel.Exists())
            {
                if (IsOver || Tokens < Bet.value)
                    Wheel.TurnAutoPlayOff();
                Wheel.wheel.Rest();
                SetBusy(IsOver);
            }
        }

        if (IsOver)
            await Finish();
    }

    protected void ShowTokens()
    {
        Wheel.tokensCounter.SetValue(Tokens, 0);
        Wheel.RenderBet(Bet, Tokens);
    }

    /// <summary>Tells on entering the scene that the player has too few spins for the bet.</summary>
    protected void OfferWhenNothingIsLeft()
    {
        if (!IsOver && !Canvas.WantsToLeave && Tokens < Bet.value)
            OfferSpins(ARRIVAL);
    }

    /// <summary>Rejoins after a failed turn, which the server may have counted or not. False when the visit can't go on.</summary>
    private async Task<bool> Recover()
    {
        try
        {
            await Player.LoadVirtualCurrencies();
            bool goesOn = await JoinAnew();
            ShowTokens();
            return goesOn;
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            frame.Host.Report("Restarting the match after a failed turn", failure);
            return false;
        }
    }

    private async Task SpinWhileWanted()
    {
        if (IsTurnInProgress || IsOver || !Wheel.Exists())
            return;

        do
        {
            if (Tokens < Bet.value)
            {
                Wheel.TurnAutoPlayOff();
                if (HasEnded)
                    UseUpSpins();
                else
                    await AnswerPress();
                return;
            }

            int paid = Bet.value;
            await PlayTurn(() => Spin(paid));
            if (Wheel.Exists() && Canvas.WantsToLeave)
            {
                Wheel.TurnAutoPlayOff();
                return;
            }

            await PlayOthers();
            if (!IsOver && Wheel.Exists() && Tokens < Bet.value)
            {
                OfferSpins("end_of_turn");
                return;
            }
        }
        while (!IsOver && Wheel.Exists() && IsNextTurnWanted);
    }

    private async Task Spin(int paid)
    {
        Player.ReduceVirtualCurrency(new Dictionary<string, long> { [Run.CurrencyId] = paid });
        Wheel.tokensCounter.SetValue(Tokens, 0);
        Wheel.wheel.StartRaffle(Wheel.Speed);
        (int steps, List<Stop> stops) = await StartSpin(paid);
        TrailPrize[] shown = Bank(stops, paid);
        ReportSpin(steps, shown);
        await Wheel.wheel.StopRaffle(steps, Wheel.Speed);
        TakeTokens(shown);
        await PerformPlayerMovement(shown, paid, steps);
    }

    private void SetBusy(bool isBusy)
    {
        Wheel.SetBusy(isBusy);
        SetSceneInteractable(!isBusy);
    }

    private void AutoPlayTurnedOn()
    {
        Send("autoplay_turned_on");
        SpinClicked();
    }

    private void BetClicked()
    {
        int before = Bet.value;
        Bet.Increase(Tokens, isBoosterActive: false);
        ShowBet();
        if (Bet.value == before && Bet.IsChoice)
            Canvas.TellHighestBet(before).Forget("Telling the highest bet of a wheel");
        Send("change_bet");
    }

    private void ShowBet()
    {
        Wheel.wheel.UpdateResultsOnBetChanged(Bet.value);
        Wheel.RenderBet(Bet, Tokens);
    }

    /// <summary>Called for every change, so that bought spins are shown, too.</summary>
    private void SpinTokensChanged(string code, long change)
    {
        if (code != Run.CurrencyId || !Wheel.Exists())
            return;

        Bet.CheckForNewMaxBetAvailable(Tokens);
        Wheel.RenderBet(Bet, Tokens);
    }
}
