namespace Kestrane.Ombrix;

/// <summary>A view that the back key can close.</summary>
public interface INavigateable : ICover
{
    /// <summary>What the player sees of it.</summary>
    Component? View => this as Component;

    void OnNavigation();
}
