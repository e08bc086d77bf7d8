/*
 * The three scenes share one canvas layout and differ in asset name, HitKind, stage layout and
 * forms, so a change to PinataCanvasLayout shows in all of them.
 */
namespace Kestrane.Ombrix;

[Asset("Minigame-Pinata")]
internal sealed class PinataSceneLayout() : EventSceneLayout<PinataCanvas>(
    new PinataCanvasLayout(HitKind.Pinata, new FeastStageLayout()), typeof(DonkeyForms));

[Asset("Minigame-HiddenChest")]
internal sealed class HiddenChestSceneLayout()
    : EventSceneLayout<PinataCanvas>(new PinataCanvasLayout(HitKind.Chest, new DeepStageLayout()), typeof(DeepChestForms));

[Asset("Minigame-JackInTheBox")]
internal sealed class JackInTheBoxSceneLayout() : EventSceneLayout<PinataCanvas>(
    new PinataCanvasLayout(HitKind.Jack, new ToyStageLayout()), typeof(JackForms));
