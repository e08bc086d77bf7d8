using Kestrane.Ombrix;
using Kestrane.Tolvik;
using Stop = Kestrane.Tolvik.TrailPrize;
using TrailPrize = Kestrane.Ombrix.TrailPrize;

namespace Kestrane.Tarnhold;

/// <summary>
/// Turns of an event's wheel, for as long as its scene is there: what they cost, when they may be played, and what they bring. Each
/// event says how its players move.
/// </summary>
public abstract partial class WheelGame<TCanvas>(EventFrame frame, TitleData titleData) where TCanvas : WheelCanvas
{
    private const string TRAIL_SPIN_FAILED_ERROR = "trail_spin_failed";

    /// <summary>Of the present visit: the next one may be on another level, with other bets.</summary>
    private Bet? bet;

    /// <summary>What was won in this visit, and is granted on the way back.</summary>
    public PrizeBank PrizeBank { get; private set; } = new();

    public bool IsTurnInProgress { get; private set; }

    protected EventFrame Frame => frame;
    protected Player Player => frame.Player;

    /// <summary>That of the present or last visit.</summary>
    protected TCanvas Canvas { get; private set; } = null!;
    protected WheelControls Wheel { get; private set; } = null!;
    protected abstract ITrailEvent Run { get; }

    /// <summary>There is nothing more to play here.</summary>
    protected bool IsOver { get; set; }
    protected long Tokens => Player.GetCurrency(Run.CurrencyId);
    protected Bet Bet => bet!;

    /// <summary>The scene is there, and nobody has pressed anything yet.</summary>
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
        wheel.spinButton.SetIsAutoPlayAllowed(true);
        wheel.spinButton.OnButtonClicked += SpinClicked;
        wheel.spinButton.OnAutoPlayOn.Add(AutoPlayTurnedOn);
        wheel.spinButton.OnAutoPlayOff.Add(() => Send("autoplay_turned_off"));
        wheel.betButton.OnClick.Add(BetClicked);
        Player.OnVcUpdated += SpinTokensChanged;
        frame.Router.popUps.OnTriggerPopup += FollowOffer;
    }

    /// <summary>The scene is about to go, or never came.</summary>
    protected void End()
    {
        Player.OnVcUpdated -= SpinTokensChanged;
        frame.Router.popUps.OnTriggerPopup -= FollowOffer;
    }

    /// <summary>Asks the server, and computes where its answer leads.</summary>
    protected abstract Task<(int Steps, List<Stop> Stops)> StartSpin(int bet);

    /// <summary>Moves to all stops, one after the other, and gives what they hold.</summary>
    protected abstract Task PerformPlayerMovement(IReadOnlyList<TrailPrize> stops, int bet, int spinResult);

    /// <summary>Joins a new match, and shows what the server says. False when there is no going on here.</summary>
    protected abstract Task<bool> JoinAnew();

    /// <summary>Others than the wheel can be pressed, or not.</summary>
    protected abstract void SetSceneInteractable(bool isInteractable);

    /// <summary>After the last turn here.</summary>
    protected abstract Task Finish();

    /// <summary>What others have done meanwhile can be shown now, before the next turn.</summary>
    protected virtual Task PlayOthers() => Task.CompletedTask;

    protected void SpinClicked() => SpinWhileWanted().Forget("Turning a wheel");

    /// <summary>Nobody can press anything meanwhile, and whatever fails, they can afterwards.</summary>
    /// <param name="error">By which a failure is reported.</param>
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
            frame.Host.Report("A turn of the wheel", failure);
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

    /// <summary>The server has said anew what is true.</summary>
    protected void ShowTokens()
    {
        Wheel.tokensCounter.SetValue(Tokens, 0);
        Wheel.RenderBet(Bet, Tokens);
    }

    /// <summary>The player sees where they are, and may have nothing to play with.</summary>
    protected void OfferWhenNothingIsLeft()
    {
        if (!IsOver && Tokens < Bet.value)
            OfferSpins("scene_entered");
    }

    /// <summary>A turn has failed on the way, and the server may have counted it or not. False when there is no going on here.</summary>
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
            frame.Host.Report("Going on after a turn that has failed", failure);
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
                OfferSpins("spin_button_clicked");
                return;
            }

            int paid = Bet.value;
            await PlayTurn(() => Spin(paid));
            await PlayOthers();
            if (!IsOver && Wheel.Exists() && Tokens < Bet.value)
                OfferSpins("end_of_turn");
        }
        while (!IsOver && Wheel.Exists() && Wheel.IsAutoPlayOn);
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
        Bet.Increase(Tokens, isBoosterActive: false);
        ShowBet();
        Send("change_bet");
    }

    private void ShowBet()
    {
        Wheel.wheel.UpdateResultsOnBetChanged(Bet.value);
        Wheel.RenderBet(Bet, Tokens);
    }

    /// <summary>Bought ones, too.</summary>
    private void SpinTokensChanged(string code, long change)
    {
        if (code != Run.CurrencyId || !Wheel.Exists())
            return;

        Bet.CheckForNewMaxBetAvailable(Tokens);
        Wheel.RenderBet(Bet, Tokens);
    }
}
