using System.Globalization;
using Kestrane.Ombrix;
using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>A visit to the event's scene. Each hit costs one tool.</summary>
internal sealed class PinataVisit(EventFrame frame, PinataManager manager, PinataTerms terms) : SceneVisit<PinataCanvas>(frame)
{
    /// <summary>The key under which the device keeps the run that was explained last.</summary>
    private const string POPUP_INTRO = "POPUP_INTRO";
    private const string INTRO_POPUP_ID = "pinataIntroPopup", EMPTY_POPUP_ID = "outOfBatsPopup";

    /// <summary>The reported reason for leaving after the last toy, whatever the scene's popup is called.</summary>
    private const string COMPLETED = "pinataCompletePopup";

    /// <summary>
    /// The most hits that a tap can count for. Toys that take more hits get several with each tap, so that they don't take forever.
    /// </summary>
    private const int MOST_BLOWS = 8;

    private PinataMiniGame? game;
    private Pinata pinata = null!;
    private bool isEmptyTold;

    public override string SceneId => (manager.Event ?? pinata).SceneId;
    protected override IReadOnlyList<Dictionary<string, object?>>? Images => manager.Images;

    protected override bool CanPlayOn => Tools > 0;
    protected override bool IsInRound => Canvas.IsOpening;

    /// <summary>What the scene shows. Content can play an event in the scene of another one.</summary>
    private HitKind Kind => manager.Scene.Kind;

    private long Tools => Frame.Player.GetCurrency(terms.Currency);

    /// <summary>Subtracts the hits that the server hasn't counted yet, after the balances were reloaded.</summary>
    public void TakeUntold()
    {
        if (game is { Untold: > 0 } played)
            Frame.Player.ReduceVirtualCurrency(new Dictionary<string, long> { [terms.Currency] = played.Untold });
    }

    protected override async Task Arrive()
    {
        pinata = manager.Event!;
        Follow(game = await pinata.CreateMiniGame(terms.Ticket, Frame.Catalog));
        manager.Send("pinata_world_entered");

        Canvas.OnHit.Add(Hit);
        Canvas.OnHitLock.Add(() => TellIfEmpty().Forget("Telling that no tools are left"));
        Canvas.OnInfo.Add(() => Explain().Forget("Explaining an event"));
        await Canvas.Render(
            Describe(), [.. pinata.Missions.Select(manager.Resolve)], Tools, pinata.GetSecondsRemaining(Frame.Player.ServerTime), terms.Currency);
        EndWith(pinata.EndDate, Kind.Dye, Kind.Thing);
        await Canvas.RenderGrandPrize(pinata.ShowGrandPrize ? manager.Resolve(pinata.Missions[^1]) : null);
    }

    protected override void Begin() => Welcome().Forget("Beginning a visit");

    protected override Task Return(string reason)
    {
        PinataMiniGame left = game!;
        game = null;
        return manager.Return(left, reason, BankAtStart);
    }

    private async Task Welcome()
    {
        if (Frame.Preferences.GetText(POPUP_INTRO + terms.Currency) != pinata.UninqueId && (!pinata.IsConsecutive || pinata.ChainIndex == 1))
        {
            await Explain();
            Frame.Preferences.SetText(POPUP_INTRO + terms.Currency, pinata.UninqueId);
        }
        await Hang();
    }

    private async Task Explain()
    {
        manager.Send("pinata_intro_popup_popped");
        await Canvas.Ask(INTRO_POPUP_ID, Kind.Dye, Kind.Thing, Kind.Goal);
    }

    private async Task Hang()
    {
        await Canvas.Hang(Describe());
        if (Tools > 0)
            Canvas.Lock(false);
        else
            await TellIfEmpty();
    }

    private void Hit(Vector2 aim)
    {
        if (Tools == 0 || game == null)
            return;

        long strength = Math.Min(Tools, (pinata.LastGoal + MOST_BLOWS - 1) / MOST_BLOWS);
        Mission? opened = null;
        int hits = 0;
        while (hits < strength && opened == null)
        {
            Frame.Player.ReduceVirtualCurrency(new Dictionary<string, long> { [terms.Currency] = 1 });
            opened = game.Hit();
            hits++;
        }

        Canvas.Hit(aim, hits);
        if (opened == null && Tools > 0)
            return;

        Canvas.Lock(true);
        if (opened != null)
            Open(opened).Forget("Opening a pinata, a chest or a box");
    }

    private async Task Open(Mission opened)
    {
        manager.Send("pinata_completed", opened: opened);
        await Canvas.Open(manager.Resolve(opened), isLast: pinata.IsCompleted);
        if (!pinata.IsCompleted)
        {
            manager.Send("pinata_start");
            await Hang();
            return;
        }

        manager.Send("pinata_event_completed_popped");
        await Canvas.Ask(manager.Scene.CompletePopup, Kind.Dye, "trophy", Kind.Done);
        await Leave(COMPLETED);
    }

    /// <summary>Tells once that no tools are left. The player can stay and look around, or leave.</summary>
    private async Task TellIfEmpty()
    {
        if (Tools > 0 || isEmptyTold || Canvas.IsOpening || HasEnded)
            return;

        isEmptyTold = true;
        try
        {
            manager.Send("out_of_bats_popup_popped");
            if (!await Canvas.Ask(EMPTY_POPUP_ID, Kind.Dye, Kind.Tool, pinata.SourceOfTools))
                await Leave(EMPTY_POPUP_ID);
        }
        finally
        {
            isEmptyTold = false;
        }
    }

    private HitState Describe() => new(
        pinata.CurrentMission, pinata.Missions.Count, pinata.LastScore, pinata.LastGoal,
        manager.Resolve(pinata.Missions[Math.Min(pinata.CurrentMission, pinata.Missions.Count - 1)]))
    {
        Id = pinata.Id + pinata.CurrentMission.ToString(CultureInfo.InvariantCulture),
        Currency = terms.Currency,
    };
}
