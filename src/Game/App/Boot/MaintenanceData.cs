namespace Kestrane.Tarnhold;

/// <summary>Whether the backend is being worked on, and what players are told of it.</summary>
public sealed class MaintenanceData
{
    public bool is_game_down;
    public bool show_timer;
    public string end_time = "";
    public string text = "";
}
