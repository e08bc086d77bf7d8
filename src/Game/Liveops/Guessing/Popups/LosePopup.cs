namespace Kestrane.Ombrix;

/// <summary>Shows after a wrong guess what is at stake, and the price of another one. Closing it gives up.</summary>
public sealed class LosePopup : PopUp
{
    [SceneData] internal PrizePanel prizepanel = null!, costPanel = null!;
    [SceneData] internal Label title = null!, words = null!;
    [SceneData] internal Image picture = null!;
    [SceneData] internal PriceButton price = null!;
    [SceneData] internal Button watchAd = null!;
    [SceneData] internal Counter gems = null!;

    public readonly SceneEvent OnBuy = new(), OnWatchAd = new();

    private string remedy = "";

    public override void Created()
    {
        base.Created();
        price.button.OnClick.Add(OnBuy.Raise);
        watchAd.OnClick.Add(OnWatchAd.Raise);
    }

    /// <param name="found">The text about what was found instead of a prize.</param>
    /// <param name="remedy">The text about what the player can do.</param>
    public void Render(string found, string pictureName, string remedy) =>
        (title.Text, picture.Picture, this.remedy) = (found, Host.Assets.GetPicture(pictureName), remedy);

    /// <param name="cost">The price of another guess in each currency; empty when only an ad can pay for it.</param>
    public void Render(IReadOnlyDictionary<string, object?> prizes, IReadOnlyDictionary<string, long> cost, bool isWithAd, long gemsLeft)
    {
        words.Text = (prizes.Count > 0 ? $"{remedy}, or leave all this here?" : $"{remedy}?")
            + (isWithAd ? prizes.Count > 0 ? " Reading a postcard saves it once." : " Reading a postcard pays for it once." : "");
        prizepanel.SceneObject.SetActive(prizes.Count > 0);
        prizepanel.Render(prizes).Forget("Showing the prizes that a wrong guess loses");
        price.SceneObject.SetActive(cost.Count > 0);
        costPanel.SceneObject.SetActive(cost.Count > 1);
        if (cost.Count > 1)
        {
            price.Render("Pay");
            costPanel.Render(cost.ToDictionary(entry => entry.Key, object? (entry) => entry.Value)).Forget("Showing what another guess costs");
        }
        else if (cost.Count == 1)
            price.Render(cost.Single().Key, cost.Single().Value);

        watchAd.SceneObject.SetActive(isWithAd);
        gems.SetValue(gemsLeft, 0);
    }

    /// <summary>Ignores the back key, because the player has to decide.</summary>
    public override void OnNavigation()
    {
    }
}
