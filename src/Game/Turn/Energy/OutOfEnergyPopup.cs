namespace Kestrane.Ombrix;

/// <summary>Tells the player that the energy is used up. If possible, a button lets them play on.</summary>
public sealed class OutOfEnergyPopup : PopUp
{
    [SceneData] internal Button playOnButton = null!;
}
