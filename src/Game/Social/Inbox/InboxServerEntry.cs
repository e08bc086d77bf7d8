namespace Kestrane.Tolvik;

/// <summary>An entry as the server sends it. The times are UTC.</summary>
/// <param name="payload">A JSON object that depends on the type.</param>
public sealed record InboxServerEntry(
    string id = "", string entry_type = "", string payload = "", bool is_new = false, string create_timestamp = "", string expiry_date = "",
    int life_time_days = 0);
