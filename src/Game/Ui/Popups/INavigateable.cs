namespace Kestrane.Ombrix;

/// <summary>Something that the back key closes.</summary>
public interface INavigateable
{
    void OnNavigation();
}
