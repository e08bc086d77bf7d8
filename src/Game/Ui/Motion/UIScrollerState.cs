namespace Kestrane.Ombrix;

/// <summary>The reasons for which a view moves. Each has its own speed.</summary>
public enum UIScrollerState
{
    BadgeEnter,
    ReEnter,
    TutorialFinish,
    SelectAvatarAndNamePopupArrow,
    FirstEnter,
    PremiumEnter,
}
