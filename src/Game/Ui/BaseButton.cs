namespace Kestrane.Ombrix;

/// <summary>A button with a name, so that one listener can serve a group of them.</summary>
public class BaseButton : Interactable
{
    [SceneData] internal string id = "";

    /// <summary>Shows or hides the part that can be clicked.</summary>
    public void Render(bool isActive) => clickButton?.SceneObject.SetActive(isActive);
}
