namespace Kestrane.Ombrix;

/// <summary>A place in the world where one character stands, and where another can take over.</summary>
public sealed class CharacterManager : Component
{
    /// <summary>Seconds for the old one to leave.</summary>
    [SceneData] internal float InstantiateDelay;
    [SceneData] internal string audioMixerGroup = "FX";

    private Character? currentCharacter;
    private string shownAsset = "";
    private int swaps;

    public Character? GetCurrentCharacter() => currentCharacter;

    /// <summary>
    /// Sends the old one away and shows another; if that can't be had, the old one comes back. Of several that are asked for, the last
    /// one stays.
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
