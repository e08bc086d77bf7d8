using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>A card among prizes. A press on it shows the details.</summary>
public sealed class CardPreview : PrizePanelItem
{
    [SceneData] internal Image frame = null!, picture = null!;
    [SceneData] internal Button button = null!;

    /// <summary>Marks a card that the player hasn't got yet, where there is room.</summary>
    [SceneData] internal Component? newBadge;

    private Dictionary<string, object?>? cardData;

    /// <summary>A card was pressed, in whatever list of prizes. One per thread, like the game itself: tests run several games at once.</summary>
    [field: ThreadStatic]
    public static event Action<Dictionary<string, object?>, Transform>? OnClick;

    public override void Created()
    {
        base.Created();
        button.OnClick.Add(() =>
        {
            if (cardData != null)
                OnClick?.Invoke(cardData, Transform);
        });
    }

    /// <summary>Shows the back of a card when the value isn't a card's record.</summary>
    public override async Task Render(object? value)
    {
        cardData = value as Dictionary<string, object?>;
        frame.Picture = Host.Assets.GetPicture(cardData == null ? "cardBack" : $"cardFrame{cardData.FindRarity()}");
        picture.Picture = cardData?.Records("dynamicImages") is [var image, ..] ? await Pictures.Of(Host).LoadSprite(image) : null;
        picture.SceneObject.SetActive(picture.Picture != null);

        // Jokers are spent, and never belong to the album.
        newBadge?.SceneObject.SetActive(cardData != null && !cardData.Is("isConsumable") && cardData.Number("count") == 0);
    }
}
