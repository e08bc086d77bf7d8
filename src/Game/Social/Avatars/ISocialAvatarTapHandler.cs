namespace Kestrane.Ombrix;

/// <summary>A view of other players. A tap on a face opens a popup about its owner.</summary>
public interface ISocialAvatarTapHandler
{
    /// <summary>Raised with the result of <see cref="AvatarTap.Describe"/>.</summary>
    event Action<Dictionary<string, object?>>? onAvatarTapped;
}
