namespace Kestrane.Ombrix;

/// <summary>Shows what the player has unlocked with a level, presented by their character.</summary>
public sealed class UnlockFeaturePopup : PopUp
{
    [SceneData] internal Component bearFigure = null!, deerFigure = null!;

    /// <summary>The prizes that come with the feature.</summary>
    [SceneData] internal PrizePanel prizes = null!;

    public enum Character { Bear, Deer }

    public async Task Render(Character character, List<Dictionary<string, object?>> dynamicImages, string titleText, string buttonText)
    {
        await Render(dynamicImages, titleText, buttonText, timer: null);
        bearFigure.SceneObject.SetActive(character == Character.Bear);
        deerFigure.SceneObject.SetActive(character != Character.Bear);
        prizes.Hide();
    }

    public async Task RenderPrizes(IReadOnlyDictionary<string, object?> given)
    {
        prizes.Show();
        await prizes.Render(given);
    }
}
