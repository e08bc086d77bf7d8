namespace Kestrane.Ombrix;

/// <summary>A character's model, as pages see it.</summary>
public interface ICharacter
{
    void SetCharacterColor(Color color);
    void Select();
    void Unlock();
    SceneObject SceneObject { get; }
}
