using Kestrane.Tarnhold;

namespace Kestrane.Ombrix;

/// <summary>Describes the player whose face was tapped, for <see cref="AvatarPopup"/>.</summary>
internal static class AvatarTap
{
    /// <param name="face">The tapped face, from which the popup's face flies in.</param>
    /// <param name="name">The player's name, unescaped.</param>
    /// <param name="url">A picture's name or web address.</param>
    /// <param name="id">The player's id, if it is known.</param>
    public static Dictionary<string, object?> Describe(
        Component face, string name, string? url, Picture? unknown, string? id = null, string about = "")
    {
        Dictionary<string, object?> tap = new()
        {
            ["sprite"] = null,
            ["url"] = url ?? "",
            ["default"] = unknown,
            ["text"] = name,
            ["origin"] = face.Transform,
            ["about"] = about
        };
        if (id != null)
            tap["id"] = id;
        return tap;
    }

    /// <summary>A tap on the face opens the popup of the plate's owner.</summary>
    public static void OpensOwner(this NamePlate plate, Func<Popups> findPopUps) =>
        plate.OnFaceTapped(tap => new AvatarTapHandler(findPopUps()).AvatarTapped(tap));

    /// <summary>Calls back with the owner's description when the face is tapped.</summary>
    public static void OnFaceTapped(this NamePlate plate, Action<Dictionary<string, object?>> tell) =>
        plate.face.With<Button>().OnClick.Add(() => tell(Describe(plate.face, plate.Owner.Name, plate.Owner.Avatar, unknown: null)));
}
