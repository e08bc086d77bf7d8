namespace Kestrane.Ombrix;

/// <summary>A view that the back key can close.</summary>
public interface INavigateable
{
    void OnNavigation();
}
