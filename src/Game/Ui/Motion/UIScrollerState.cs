namespace Kestrane.Ombrix;

/// <summary>Why a view moves to another place; each has a pace of its own.</summary>
public enum UIScrollerState
{
    BadgeEnter,
    ReEnter,
    TutorialFinish,
    SelectAvatarAndNamePopupArrow,
    FirstEnter,
    PremiumEnter,
}
