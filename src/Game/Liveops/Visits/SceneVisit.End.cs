using Kestrane.Ombrix;

namespace Kestrane.Tarnhold;

/// <summary>The event may end during a visit: nothing is sold for it any more, and when the player has played what she has, she goes home.</summary>
public abstract partial class SceneVisit<T>
{
    private DateTime eventEnd = DateTime.MaxValue;

    /// <summary>Of the event. What is shown then, comes by itself.</summary>
    protected bool HasEnded => frame.Player.ServerTime >= eventEnd;

    /// <summary>With what is left, also after the end of the event.</summary>
    protected virtual bool CanPlayOn => false;

    /// <summary>A round is played, and wants to be seen to its end.</summary>
    protected virtual bool IsInRound => !Canvas.controls.IsInteractable;

    /// <summary>The visit belongs to an event that ends then.</summary>
    /// <param name="dye">The event's colour.</param>
    protected void EndWith(DateTime end, string dye, string picture)
    {
        eventEnd = end;
        FollowEnd(dye, picture).Forget($"Ending {SceneId}");
    }

    /// <summary>Ends when the player has read it.</summary>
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

            // Some may have been on their way.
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
