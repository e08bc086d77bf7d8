namespace Jorn.FileSystem;

[Flags]
public enum FileSystemSearchOption
{
    None = 0,
    Recursive = 1,
    IncludeFiles = 2,
    IncludeDirectories = 4,
    IncludeAll = IncludeFiles | IncludeDirectories
}
