namespace Kestrane.Ombrix;

/// <summary>Reports when views that the back key can close are opened and closed.</summary>
public interface INavigationHandler
{
    event Action<INavigateable>? OnPushNavigateable;
    event Action<INavigateable>? OnPopNavigateable;
}
