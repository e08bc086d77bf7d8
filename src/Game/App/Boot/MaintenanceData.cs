namespace Kestrane.Tarnhold;

/// <summary>Whether the server is under maintenance, and the message for players.</summary>
public sealed class MaintenanceData
{
    public bool is_game_down;
    public bool show_timer;
    public string end_time = "";
    public string text = "";
}
