using Kestrane.Platform;

namespace Kestrane.Tests.Account;

/// <summary>Replaces the desktop's notification program with one that writes down its messages.</summary>
public sealed class DesktopRemindersShould : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("reminders-").FullName;
    private readonly string path = Environment.GetEnvironmentVariable("PATH")!;

    public DesktopRemindersShould()
    {
        string program = Path.Combine(folder, "notify-send");
        File.WriteAllText(program, $"#!/bin/sh\nshift 2\necho \"$@\" >> {folder}/said\n");
        if (OperatingSystem.IsLinux())
            File.SetUnixFileMode(program, UnixFileMode.UserRead | UnixFileMode.UserExecute);
        Environment.SetEnvironmentVariable("PATH", folder + Path.PathSeparator + path);
    }

    public void Dispose()
    {
        Environment.SetEnvironmentVariable("PATH", path);
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public async Task ShowEachDueReminderOnceAndNoOther()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "Other desktops have no such program.");
        var reminders = new DesktopReminders(TimeProvider.System);
        Assert.True(reminders.IsSupported);

        reminders.Schedule(0, "Called off", "", TimeSpan.FromSeconds(1));
        reminders.Schedule(2, "Replaced", "", TimeSpan.FromSeconds(1));
        reminders.Schedule(2, "--help", "$(date)", TimeSpan.FromSeconds(1));
        reminders.Cancel(0);

        string said = Path.Combine(folder, "said");
        await RealTime.Until(() => new FileInfo(said) is { Exists: true, Length: > 0 });
        await RealTime.Pass(0.3, "Another reminder would come now");
        Assert.Equal(["-- --help $(date)"], await File.ReadAllLinesAsync(said, TestContext.Current.CancellationToken));
    }
}
