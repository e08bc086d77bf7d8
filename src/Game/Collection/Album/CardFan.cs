using Kestrane.Tolvik;

namespace Kestrane.Ombrix;

/// <summary>Overlapping cards, like a hand of cards.</summary>
internal sealed class CardFan : Component
{
    /// <summary>From back to front.</summary>
    [SceneData] internal List<FramedCard> cards = [];

    /// <summary>Shows the rarest of these cards, the best one in front. Completes when their pictures are loaded, or after a short timeout.</summary>
    public Task Show(IEnumerable<Dictionary<string, object?>> album)
    {
        List<Dictionary<string, object?>> best = [.. album.Reverse().OrderByDescending(card => card.FindRarity()).Take(cards.Count)];
        return Task.WhenAll(cards.AsEnumerable().Reverse().Select((card, place) => Show(card, best.ElementAtOrDefault(place))));
    }

    private async Task Show(FramedCard card, Dictionary<string, object?>? data)
    {
        card.SceneObject.SetActive(data != null);
        if (data == null)
            return;

        Picture? picture = data.Records("dynamicImages") is [var image, ..] ? await Pictures.Of(Host).LoadSoon(image) : null;
        card.Render(new CardFace(data.Text("name"), picture, data.FindRarity()));
    }
}
