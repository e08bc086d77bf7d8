namespace Kestrane.Ombrix;

/// <summary>Says on the map where the player is.</summary>
public sealed class MapIslandIndicator : Component
{
    [SceneData] internal Image playerAvatarImage = null!;

    public void Render(Picture? playerSprite)
    {
        if (playerSprite != null)
            playerAvatarImage.Picture = playerSprite;
    }
}
