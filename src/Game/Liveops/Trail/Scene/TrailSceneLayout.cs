namespace Kestrane.Ombrix;

[Asset("Minigame-Trail")]
internal sealed class TrailSceneLayout() : EventSceneLayout<TrailCanvas>(new TrailCanvasLayout());
