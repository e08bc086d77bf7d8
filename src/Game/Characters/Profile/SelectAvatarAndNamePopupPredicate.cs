using Kestrane.Ombrix;
using Kestrane.Tolvik;
using static Kestrane.Tarnhold.TriggerEventsManager;

namespace Kestrane.Tarnhold;

/// <summary>Offers the first choice of a picture and a name after the tutorial.</summary>
[Follows(EventType.AppLoad)]
public sealed class SelectAvatarAndNamePopupPredicate(AvatarSelectionManager avatars, Player player) : PredicateRender
{
    public override Task<int> ExecPredicate(EventType eventsType, Dictionary<string, object?>? properties) => Task.FromResult(
        avatars.CanShowAvatarSelectionPopup && player.AvatarAndNameState == SelectAvatarAndNameState.InProgress ? 1 : 0);

    public override Task<PopUp?> Render(EventType eventsType) => avatars.RenderFirstChoice();
}
