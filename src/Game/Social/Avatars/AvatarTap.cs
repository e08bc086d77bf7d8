using Kestrane.Tarnhold;

namespace Kestrane.Ombrix;

/// <summary>What a tap on somebody's face says about them. <see cref="AvatarPopup"/> shows it.</summary>
internal static class AvatarTap
{
    /// <param name="face">Where it was tapped: from there the face flies to the popup.</param>
    /// <param name="name">As its owner wrote it.</param>
    /// <param name="url">A picture's name or web address.</param>
    /// <param name="id">Where it is known.</param>
    public static Dictionary<string, object?> Describe(Component face, string name, string? url, Picture? unknown, string? id = null, string about = "")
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

    /// <summary>Whoever taps the face on the plate sees its owner.</summary>
    public static void OpensOwner(this NamePlate plate, Func<Popups> findPopUps) =>
        plate.OnFaceTapped(tap => new AvatarTapHandler(findPopUps()).AvatarTapped(tap));

    /// <summary>Tells whose face on a plate was tapped.</summary>
    public static void OnFaceTapped(this NamePlate plate, Action<Dictionary<string, object?>> tell) =>
        plate.face.With<Button>().OnClick.Add(() => tell(Describe(plate.face, plate.Owner.Name, plate.Owner.Avatar, unknown: null)));
}
