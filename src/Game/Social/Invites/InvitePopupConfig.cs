using Kestrane.Rules;

namespace Kestrane.Tolvik;

/// <summary>The events at which the invite popup opens by itself, and the levels from and to which the badge is shown, both inclusive.</summary>
public sealed record InvitePopupConfig(int badge_start_level = 0, int badge_end_level = 0, List<Trigger>? triggers = null);
