namespace Kestrane.Ombrix;

/// <summary>Tells what has come with a level, in the company of the player's character.</summary>
public sealed class UnlockFeaturePopup : PopUp
{
    [SceneData] internal Component bearFigure = null!, deerFigure = null!;

    public enum Character { Bear, Deer }

    public async Task Render(Character character, List<Dictionary<string, object?>> dynamicImages, string titleText, string buttonText)
    {
        await Render(dynamicImages, titleText, buttonText, timer: null);
        bearFigure.SceneObject.SetActive(character == Character.Bear);
        deerFigure.SceneObject.SetActive(character != Character.Bear);
    }
}
