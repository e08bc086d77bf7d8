namespace Kestrane.Ombrix;

/// <summary>A place in the world where one character stands, and where another can take over.</summary>
public sealed class CharacterManager : Component
{
    /// <summary>Seconds for the old one to leave.</summary>
    [SceneData] internal float InstantiateDelay;
    [SceneData] internal string audioMixerGroup = "FX";

    private Character? currentCharacter;

    public Character? GetCurrentCharacter() => currentCharacter;

    /// <summary>Sends the old one away and shows another, or none if there is no such model.</summary>
    public async Task SetCharacter(string assetName)
    {
        RemoveLastCharacter();
        await Clock.Delay(InstantiateDelay, UntilDestroyed);
        currentCharacter = await LoadCharacter(assetName);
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
