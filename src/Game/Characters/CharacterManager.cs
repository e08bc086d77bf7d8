namespace Kestrane.Ombrix;

/// <summary>The place of a character in the scene, where another one can replace it.</summary>
public sealed class CharacterManager : Component
{
    /// <summary>Seconds that the old character needs to leave.</summary>
    [SceneData] internal float InstantiateDelay;
    [SceneData] internal string audioMixerGroup = "FX";

    private Character? currentCharacter;
    private string shownAsset = "";
    private int swaps;

    public Character? GetCurrentCharacter() => currentCharacter;

    /// <summary>
    /// Replaces the character with another. If its model can't be loaded, the old one returns. Of several calls, the last one wins.
    /// </summary>
    public async Task SetCharacter(string assetName)
    {
        int swap = ++swaps;
        RemoveLastCharacter();
        await Clock.Delay(InstantiateDelay, UntilDestroyed);
        if (swap != swaps)
            return;

        Character? arrived = await LoadCharacter(assetName);
        if (arrived == null && swap == swaps && shownAsset.Length > 0)
            (assetName, arrived) = (shownAsset, await LoadCharacter(shownAsset));
        if (swap != swaps)
        {
            arrived?.SceneObject.Destroy();
            return;
        }

        (shownAsset, currentCharacter) = (assetName, arrived);
    }

    public async Task<Character?> LoadCharacter(string assetName)
    {
        if (await Host.Assets.Load<ILayout<Character>>(assetName) is not { } model || !this.Exists())
            return null;

        Character character = this.Add(model);
        character.SetAudioGroup(audioMixerGroup);
        character.OnDeactivate += Remove;
        return character;
    }

    public void RemoveLastCharacter()
    {
        if (currentCharacter.Exists())
            currentCharacter.Remove();
    }

    private static void Remove(SceneObject model) => model.Destroy();
}
