namespace Kestrane.Ombrix;

/// <summary>A view of other players. Whoever taps a face sees more of its owner.</summary>
public interface ISocialAvatarTapHandler
{
    /// <summary>What <see cref="AvatarTap"/> writes.</summary>
    event Action<Dictionary<string, object?>>? onAvatarTapped;
}
