/*
 * Holds the look of the jack-in-the-box event: the scene joins the toy stage with the shared
 * canvas, and both popups draw on the same HitKind as the scene.
 */
namespace Kestrane.Ombrix;

public sealed partial record HitKind
{
    public static readonly HitKind Jack = new(
        "Jack in the box", "Jack", "gift", "glove", "boing", "Jack's box is full of prizes!", "Tap Jack till he jumps out!",
        "Jack is out of all his boxes!")
    {
        Rain = ["Cards/card_4_9", "die", "Cards/card_4_2", "balloon", "Cards/card_8_5", "Cards/card_4_3", "Cards/card_7_2", "star", "Cards/card_7_5"],
    };
}

[Asset("Minigame-JackInTheBox")]
internal sealed class JackInTheBoxSceneLayout() : EventSceneLayout<PinataCanvas>(
    new PinataCanvasLayout(HitKind.Jack, new ToyStageLayout()), typeof(JackForms));

/// <summary>
/// PinataManager looks this popup up by the name in the event's terms, so both strings must change
/// together.
/// </summary>
[Asset("jackInTheBoxEntryPopup")]
internal sealed class JackInTheBoxEntryLayout() : HitEntryLayout(HitKind.Jack);

[Asset("jackInTheBoxCompletePopup")]
internal sealed class JackInTheBoxCompleteLayout() : HitCompleteLayout(HitKind.Jack, "Boing!", "Bye, Jack!");
