using Kestrane.Ombrix;
using Kestrane.Rules;

namespace Kestrane.Tarnhold;

/// <summary>An event that ends during a visit: nothing is sold for it any more, and the player goes home after using up what they have.</summary>
public abstract partial class SceneVisit<T>
{
    /// <summary>The reason for leaving after the player was told of the event's end.</summary>
    private const string ENDED = "eventEnded";

    private DateTime eventEnd = DateTime.MaxValue;
    private (string Dye, string Picture) look;

    protected bool HasEnded => IsCutShort || frame.Player.ServerTime >= eventEnd;

    /// <summary>The player has enough to go on playing with.</summary>
    protected virtual bool CanPlayOn => false;

    /// <summary>The player can use up what they have, even after the event's end, as long as the server keeps the match.</summary>
    private bool MayPlayOn => CanPlayOn && !IsTimeUp;

    /// <summary>The server has no match for the event any more, whatever the date says: its owner may have taken it out of the content.</summary>
    private bool IsCutShort => match is { IsClosed: true } && eventEnd != DateTime.MaxValue;

    private bool IsTimeUp => IsCutShort || frame.Player.ServerTime - eventEnd >= AfterEnd.Visit;

    private bool IsMatchClosed => IsCutShort || frame.Player.ServerTime - eventEnd >= AfterEnd.Match;

    /// <summary>A round is running, and should be seen to its end.</summary>
    protected virtual bool IsInRound => !Canvas.controls.IsInteractable;

    /// <summary>Sets the event's end for this visit.</summary>
    /// <param name="dye">The event's colour.</param>
    protected void EndWith(DateTime end, string dye, string picture)
    {
        (eventEnd, look) = (end, (dye, picture));
        FollowEnd().Forget($"Ending {SceneId}");
    }

    /// <summary>Ends when the player has read the message.</summary>
    protected virtual Task TellEnd(string dye, string picture, bool canPlayOn) => Canvas.TellEnd(dye, picture, canPlayOn);

    /// <summary>
    /// The player wants to leave. After the event's end there is no way back, so they are asked first while something is left to play. False when
    /// they stay.
    /// </summary>
    protected async Task<bool> GoBack()
    {
        if (HasEnded && MayPlayOn && !await Canvas.AskToLeave(look.Dye, look.Picture))
            return false;

        await Leave("backButton");
        return true;
    }

    private async Task FollowEnd()
    {
        T canvas = Canvas;
        var closed = new HashSet<PopUp>();
        bool isTold = false, isCovered = false;
        while (true)
        {
            await frame.Clock.Delay(SECONDS_BETWEEN_LOOKS, canvas.UntilDestroyed);
            if (!isThere || isLeaving || !HasEnded)
                continue;

            // Offers may have been opened just before the end.
            foreach (CommercialPopup offer in frame.Router.popUps.OpenPopups.OfType<CommercialPopup>().Where(closed.Add).ToArray())
                offer.DisableOffer();
            if (IsTimeUp)
                canvas.EndRounds();
            if (IsInRound)
                continue;

            // Nothing that is played now would count, and the message may have to wait for other popups.
            if (IsTimeUp && !isCovered)
            {
                isCovered = true;
                canvas.Cover();
            }
            if (canvas.popUps.OpenPopupsAmount > 0 || frame.Router.popUps.OpenPopupsAmount > 0 || (isTold && MayPlayOn))
                continue;

            isTold = true;
            bool canPlayOn = MayPlayOn;
            await TellEnd(look.Dye, look.Picture, canPlayOn);

            // The player may have let the message stand for an hour.
            if (!canPlayOn || !MayPlayOn)
                await Leave(ENDED);
        }
    }
}
