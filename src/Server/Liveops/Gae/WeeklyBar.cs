namespace Kestrane.Server;

/// <summary>The bar that begins each Monday.</summary>
internal sealed class WeeklyBar(EventFrame frame) : MissionBar(frame, "Gae", "gae/event");
