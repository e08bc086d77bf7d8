namespace Kestrane.Server;

/// <summary>
/// Thrown at the start when the folder's drive lacks locks or shared memory, as some network drives do. Another try doesn't help. Players read the
/// message, too: their game has the same option.
/// </summary>
public sealed class UnfitFolderException(string database, Exception cause) : IOException(
    $"Islands can't be kept in {Path.GetDirectoryName(Path.GetFullPath(database))}, as on some network drives. "
    + "Choose a folder on this computer with the option --data.", cause);
