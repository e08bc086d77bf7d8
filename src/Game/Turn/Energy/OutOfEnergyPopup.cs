namespace Kestrane.Ombrix;

/// <summary>Beside waiting, there may be a way to play on.</summary>
public sealed class OutOfEnergyPopup : PopUp
{
    [SceneData] internal Button playOnButton = null!;
}
