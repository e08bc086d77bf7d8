namespace Jorn.FileSystem;

public enum FileWriteMode
{
    Create,
    Append,
    CreateNew,
    Open,
    OpenOrCreate,
    Truncate
}

public static class FileWriteModeExt
{
    public static FileMode ToFileMode(this FileWriteMode mode) => mode switch
    {
        FileWriteMode.Append => FileMode.Append,
        FileWriteMode.CreateNew => FileMode.CreateNew,
        FileWriteMode.Open => FileMode.Open,
        FileWriteMode.OpenOrCreate => FileMode.OpenOrCreate,
        FileWriteMode.Truncate => FileMode.Truncate,
        _ => FileMode.Create
    };
}
