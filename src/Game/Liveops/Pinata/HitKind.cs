namespace Kestrane.Ombrix;

/// <summary>The pictures, sounds and texts that differ between these events. Each stands beside the views of its event.</summary>
/// <param name="Dye">The event's colour.</param>
/// <param name="Thing">The picture of the toy. <paramref name="Tool"/> is that of the tool that hits it.</param>
/// <param name="Promise">The text of the announcement.</param>
/// <param name="Goal">The text about what to do.</param>
/// <param name="Done">The text when all toys are open.</param>
public sealed partial record HitKind(
    string Title, string Dye, string Thing, string Tool, string Sound, string Promise, string Goal, string Done)
{
    /// <summary>Pictures of the things that fall out of the toy.</summary>
    public IReadOnlyList<string> Rain { get; private init; } = [];
}
