#pragma warning disable
namespace Kestrane.Engine;
public static class Probe { static readonly DateTime start = System.Diagnostics.Process.GetCurrentProcess().StartTime; static int n;
 public static void At(string what) { if (n++ < 2000) Console.WriteLine($"{(TimeProvider.System.GetLocalNow().DateTime - start).TotalMilliseconds,8:0} {what}"); } }
