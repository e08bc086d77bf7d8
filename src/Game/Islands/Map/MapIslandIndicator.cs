namespace Kestrane.Ombrix;

/// <summary>Marks the player's place on the map.</summary>
public sealed class MapIslandIndicator : Component
{
    [SceneData] internal Image playerAvatarImage = null!;

    public void Render(Picture? playerSprite)
    {
        if (playerSprite != null)
            playerAvatarImage.Picture = playerSprite;
    }
}
