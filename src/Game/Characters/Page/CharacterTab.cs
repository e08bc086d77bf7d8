namespace Kestrane.Ombrix;

/// <summary>The face of a character in the row at the lower edge.</summary>
public sealed class CharacterTab : MenuTab
{
    [SceneData] internal Card card = null!;

    /// <summary>Explains how to get a locked character.</summary>
    [SceneData] internal PrizeTooltip tooltip = null!;

    /// <summary>Whether the player plays with the character, and whether it can be won now.</summary>
    public readonly SceneEvent<bool> OnPlaying = new(), OnGuest = new();

    public void Render(CharacterTabViewModel characterTabViewModel)
    {
        id = characterTabViewModel.id;
        OnGuest.Raise(characterTabViewModel.isGuest);
        OnPlaying.Raise(characterTabViewModel.isSelected);

        // The name of an animal that can be won is a surprise.
        string name = characterTabViewModel.isGuest ? "?" : characterTabViewModel.text;
        card.Render(characterTabViewModel.isLocked, characterTabViewModel.sprite, dynamicImages: null, name)
            .Forget("Showing a character's face");
        tooltip.Render(
            characterTabViewModel.isLocked ? new() { [Tooltip.WORDS] = $"{characterTabViewModel.text}\n{characterTabViewModel.wayToWin}" } : null,
            takesPresses: false);
        SetInteractable(!characterTabViewModel.isLocked);
        Lock(characterTabViewModel.isLocked);
    }

    public override void Lock(bool isLocked)
    {
        base.Lock(isLocked);
        card.Lock(isLocked);
    }

    public override async Task ShowUnlocking()
    {
        card.Lock(isLocked: false);
        await base.ShowUnlocking();
        Lock(isLocked: false);
    }
}
