using Kestrane.Tolvik;

namespace Kestrane.Tarnhold;

/// <summary>How long reels spin, and how often they tease: the server decides.</summary>
public sealed class SlotManager
{
    private readonly TitleData titleData;

    public SlotManager(TitleData titleData) => this.titleData = titleData;

    /// <summary>Seconds.</summary>
    public float SpinTime { get; set; }

    /// <summary>From 0 to 1.</summary>
    public float SlowSpinratio { get; set; }

    public void Init()
    {
        Dictionary<string, float> values = Json.Read<Dictionary<string, float>>(titleData.GetValues(["slot"])["slot"])!;
        SpinTime = values["spin_time"];
        SlowSpinratio = values["slow_spin_ratio"];
    }
}
