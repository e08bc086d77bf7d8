namespace Brumedo.Browser.Contract;

public static class PackageDescription
{
    public const string Name = "Brumedo.Browser.Contract";
    public const string Version = "1.3.2";
}
