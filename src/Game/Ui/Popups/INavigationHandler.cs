namespace Kestrane.Ombrix;

/// <summary>Announces what the back key may close, as it comes and goes.</summary>
public interface INavigationHandler
{
    event Action<INavigateable>? OnPushNavigateable;
    event Action<INavigateable>? OnPopNavigateable;
}
