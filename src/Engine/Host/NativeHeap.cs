using System.Runtime.InteropServices;

namespace Kestrane.Engine;

/// <summary>
/// The C library's memory on Linux, from which come textures, pictures and all that the graphics driver keeps. On its own, the
/// library gives each thread a heap, and keeps most of what is freed: more than 50 MB.
/// </summary>
internal static partial class NativeHeap
{
    private const int TRIM_THRESHOLD = -1, MMAP_THRESHOLD = -3, ARENA_MAX = -8;
    private const int HEAPS = 2;

    /// <summary>In bytes. A larger block goes back to the system as soon as it is freed.</summary>
    private const int LARGE = 128 * 1024;

    /// <summary>Call it early: threads keep the heaps that they have.</summary>
    public static void KeepSmall() => Try(static () =>
    {
        _ = SetOption(ARENA_MAX, HEAPS);
        _ = SetOption(MMAP_THRESHOLD, LARGE);
        _ = SetOption(TRIM_THRESHOLD, LARGE);
    });

    /// <summary>Returns free blocks that lie between used ones.</summary>
    public static void Trim() => Try(static () => _ = TrimHeap(0));

    private static void Try(Action step)
    {
        if (!OperatingSystem.IsLinux())
            return;

        try
        {
            step();
        }
        catch (EntryPointNotFoundException)
        {
            // Only glibc has these functions.
        }
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int TrimHeap(nuint room);
}
