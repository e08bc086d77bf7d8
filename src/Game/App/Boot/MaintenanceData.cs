namespace Kestrane.Tarnhold;

public sealed class MaintenanceData
{
    public bool is_game_down;
    public bool show_timer;
    public string end_time = "";
    public string text = "";
}
