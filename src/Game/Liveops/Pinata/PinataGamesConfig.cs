namespace Kestrane.Tarnhold;

/// <summary>What a scene in which something is hit brings to the board. It has the scene's name; scenes without one have this.</summary>
/// <param name="CompletePopup">Closes the event, and answers on its badge from then on.</param>
/// <param name="PillarFx">Plays on pillars while the event is open.</param>
public record PinataGamesConfig(string CompletePopup = "pinataCompletePopup", string PillarFx = "Confetti");

[Asset("Minigame-HiddenChest")]
internal sealed record HiddenChestConfig() : PinataGamesConfig("hiddenChestCompletePopup", "Bubbles");

[Asset("Minigame-JackInTheBox")]
internal sealed record JackInTheBoxConfig() : PinataGamesConfig("jackInTheBoxCompletePopup", "Stars");
