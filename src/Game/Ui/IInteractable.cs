namespace Kestrane.Ombrix;

/// <summary>A view whose presses can be switched off for a while.</summary>
public interface IInteractable
{
    void SetInteractable(bool isInteractable);
}
