using System.Globalization;
using Jorn.Containers;
using Jorn.Events;
using Jorn.Events.Observer;
using Jorn.Metronome;
using Kestrane.EventHost;

// Usage: EventHost URL FOLDER FIRST COUNT. Reports numbers, writes each number to the console when it is safe on the disk, and ends when
// the server has received all of them.
(string url, string folder) = (args[0], args[1]);
int first = int.Parse(args[2], CultureInfo.InvariantCulture), count = int.Parse(args[3], CultureInfo.InvariantCulture);

using IContainer container = HostedStream.Build(url, folder, config => config.EnableEventStateTracking = true);
using var saved = new SemaphoreSlim(0);
container.Resolve<IUntypedEventStateObserver>().SavingSuccess += (fields, _) =>
{
    Console.WriteLine(fields[nameof(Counted.number)]);
    saved.Release();
};

IMetronome metronome = HostedStream.NewMetronome(container);
for (int number = first; number < first + count; number++)
{
    metronome.Publish(new Counted(number));
    if (number % 50 == 0)
        await Task.Delay(TimeSpan.FromMilliseconds(1), TimeProvider.System);
}

for (int i = 0; i < count; i++)
    await saved.WaitAsync();
while (!await container.Resolve<IJornEventStreamAsync>().FlushAsync())
    await Task.Delay(TimeSpan.FromMilliseconds(20), TimeProvider.System);
