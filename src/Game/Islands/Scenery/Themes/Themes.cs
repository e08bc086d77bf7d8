namespace Kestrane.Ombrix;

/// <summary>All looks that a level can have, made when they are first seen.</summary>
internal static class Themes
{
    public static readonly Lazy<Theme> Meadow = new(MeadowTheme.Create);
}
