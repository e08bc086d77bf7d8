namespace Kestrane.Ombrix;

/// <summary>Shows a character that the player has just got, and lets them play with it at once.</summary>
public sealed class CharacterUnlockPopup : PopUp
{
    [SceneData] internal Card characterTab = null!;
    [SceneData] internal Button next = null!, select = null!;

    public readonly SceneEvent OnContinueBtnClicked = new(), OnCharacterSelcetion = new();

    public override void Created()
    {
        base.Created();
        next.OnClick.Add(OnContinueBtnClicked.Raise);
        select.OnClick.Add(OnCharacterSelcetion.Raise);
    }

    public Task Render(IReadOnlyDictionary<string, object?> data) => characterTab.Render(data);
}
