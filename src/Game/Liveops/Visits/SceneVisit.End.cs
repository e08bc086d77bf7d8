using Kestrane.Ombrix;

namespace Kestrane.Tarnhold;

/// <summary>An event that ends during a visit: nothing is sold for it any more, and the player goes home after using up what they have.</summary>
public abstract partial class SceneVisit<T>
{
    private DateTime eventEnd = DateTime.MaxValue;

    protected bool HasEnded => frame.Player.ServerTime >= eventEnd;

    /// <summary>The player can still play with what they have, even after the event's end.</summary>
    protected virtual bool CanPlayOn => false;

    /// <summary>A round is running, and should be seen to its end.</summary>
    protected virtual bool IsInRound => !Canvas.controls.IsInteractable;

    /// <summary>Sets the event's end for this visit.</summary>
    /// <param name="dye">The event's colour.</param>
    protected void EndWith(DateTime end, string dye, string picture)
    {
        eventEnd = end;
        FollowEnd(dye, picture).Forget($"Ending {SceneId}");
    }

    /// <summary>Ends when the player has read the message.</summary>
    protected virtual Task TellEnd(string dye, string picture) => Canvas.TellEnd(dye, picture, CanPlayOn);

    private async Task FollowEnd(string dye, string picture)
    {
        T canvas = Canvas;
        var closed = new HashSet<PopUp>();
        bool isTold = false;
        while (true)
        {
            await frame.Clock.Delay(SECONDS_BETWEEN_LOOKS, canvas.UntilDestroyed);
            if (!isThere || isLeaving || !HasEnded)
                continue;

            // Offers may have been opened just before the end.
            foreach (CommercialPopup offer in frame.Router.popUps.OpenPopups.OfType<CommercialPopup>().Where(closed.Add).ToArray())
                offer.DisableOffer();
            if (IsInRound || canvas.popUps.OpenPopupsAmount > 0 || frame.Router.popUps.OpenPopupsAmount > 0 || (isTold && CanPlayOn))
                continue;

            isTold = true;
            bool isLast = !CanPlayOn;
            await TellEnd(dye, picture);
            if (isLast)
                await Leave("eventEnded");
        }
    }
}
