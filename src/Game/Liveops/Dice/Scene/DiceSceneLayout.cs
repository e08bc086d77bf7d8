namespace Kestrane.Ombrix;

[Asset("Minigame-Dice")]
internal sealed class DiceSceneLayout() : EventSceneLayout<DiceCanvas>(new DiceCanvasLayout(), typeof(DiceForms));
