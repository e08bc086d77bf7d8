using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>A card among prizes, which can be pressed to see more of it.</summary>
public sealed class CardPreview : PrizePanelItem
{
    [SceneData] internal Image frame = null!, picture = null!;
    [SceneData] internal Button button = null!;

    private Dictionary<string, object?>? cardData;

    /// <summary>One of them was pressed, wherever prizes are shown. Like the game itself one per thread: tests play several at once.</summary>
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

    /// <summary>What isn't a card's record shows the back of one.</summary>
    public override async Task Render(object? value)
    {
        cardData = value as Dictionary<string, object?>;
        frame.Picture = Host.Assets.GetPicture(cardData == null ? "cardBack" : $"cardFrame{cardData.FindRarity()}");
        picture.Picture = cardData?.Records("dynamicImages") is [var image, ..] ? await Pictures.Of(Host).LoadSprite(image) : null;
        picture.SceneObject.SetActive(picture.Picture != null);
    }
}
