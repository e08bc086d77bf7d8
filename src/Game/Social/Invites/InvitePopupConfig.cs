using Kestrane.Rules;

namespace Kestrane.Tolvik;

/// <summary>When the game speaks of invitations by itself, and at which levels the badge is seen; both ends count.</summary>
public sealed record InvitePopupConfig(int badge_start_level = 0, int badge_end_level = 0, List<Trigger>? triggers = null);
