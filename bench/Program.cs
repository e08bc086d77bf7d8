using System.Globalization;
using Kestrane.Bench;
using Kestrane.Bench.Economy;

switch (args)
{
    // Each row of the table is measured in a fresh process, started as "Bench board option=value ...".
    case ["board", ..]:
        BoardRun.Run(args[1..]);
        return 0;
    case ["start"]:
        StartRun.Run();
        return 0;
    case ["widgets"]:
        WidgetsRun.Run();
        return 0;
    case ["server"]:
        await ServerFigures.Measure();
        return 0;
    case ["crowd", string players]:
        await ServerFigures.MeasureCrowd(int.Parse(players, CultureInfo.InvariantCulture));
        return 0;
    case ["reports"]:
        ReportFigures.Measure();
        return 0;
    case ["events"]:
        await EventFigures.Measure();
        return 0;

    // Plays an hour and prints the memory in use every five minutes. That takes at least a quarter of an hour.
    case ["hour", ..]:
        HourRun.Run(args[1..]);
        return 0;

    // How fast three players get on who always bet the least, as much as their time asks for, or the most. Each has several lives, which
    // together take half an hour or more; a few islands and one life take minutes.
    case ["economy"]:
        return await IslandTimes.Print() ? 0 : 1;
    case ["economy", string islands]:
        return await IslandTimes.Print(int.Parse(islands, CultureInfo.InvariantCulture)) ? 0 : 1;
    case ["economy", string islands, string lives]:
        return await IslandTimes.Print(int.Parse(islands, CultureInfo.InvariantCulture), int.Parse(lives, CultureInfo.InvariantCulture)) ? 0 : 1;

    // Players who press anything. Each core has one of them at a time; the second number says how many cores they get, if not all.
    // With "failing" in place of "careless", the server fails over any one procedure for a while, again and again.
    case ["careless" or "failing", string lives]:
        return await CarelessFigures.Print(int.Parse(lives, CultureInfo.InvariantCulture), Environment.ProcessorCount, args[0] == "failing") ? 0 : 1;
    case ["careless" or "failing", string lives, string cores]:
        return await CarelessFigures.Print(
            int.Parse(lives, CultureInfo.InvariantCulture), int.Parse(cores, CultureInfo.InvariantCulture), args[0] == "failing") ? 0 : 1;

    // What the calendar announces and pays in forty days.
    case ["season"]:
        await SeasonFigures.Print(seed: 1);
        return 0;
    case ["season", string seed]:
        await SeasonFigures.Print(int.Parse(seed, CultureInfo.InvariantCulture));
        return 0;
}

Table table = new();
// A window keeps the processor busy while it waits for the next frame, so the work for a frame can only be measured in a film.
Figures film = BoardRun.Start("board frames=1500 film=yes", isDrawn: false);
table.Add("Busy board: own work for a frame", film.Get("work"), 1.5f, "ms");

// At 60 frames a second, as players see it. Without a graphics card, a driver that draws nothing stands in for one.
Figures card = BoardRun.Start("board frames=1500 rate=60", isDrawn: false);
table.Add("Busy board: longest time from one picture to the next", card.Get("slowest"), 50f, "ms");
table.Add("Busy board: managed memory for a frame", card.Get("allocated"), 500f, "bytes");

Figures rest = BoardRun.Start("board frames=300 rate=60 rests=yes", isDrawn: false);
table.Add("Board at rest: managed memory for a frame in which no countdown moves on", rest.Get("allocatedMostly"), 0f, "bytes");

Figures software = BoardRun.Start("board frames=400");
table.Add("Busy board at 540 x 960, drawn by the processor", software.Get("mean"), null, "ms");
table.Add("Busy board at 540 x 960, time of all cores", software.Get("processor"), null, "ms");
table.Add("Busy board: most memory", software.Get("memory"), 350f, "MB");

Figures start = BoardRun.Start("start");
table.Add("Start: until something is seen", start.Get("picture"), 600f, "ms");
table.Add("Start of a player on island 12: until the board takes a press", start.Get("board"), 3000f, "ms");

Figures widgets = BoardRun.Start("widgets", isDrawn: false);
table.Add("A popup seen for the first time: longest frame", widgets.Get("popup"), 50f, "ms");
table.Add("An event's scene seen for the first time: longest frame", widgets.Get("scene"), 50f, "ms");
table.Add("A list of 10,000 entries: rows made, in screens full", widgets.Get("rows"), 1.3f, "");
table.Add("A list of 10,000 entries: managed memory for a frame", widgets.Get("scrolling"), 0f, "bytes");
table.Add("1,000 friends: own work for a frame while they scroll by", widgets.Get("friendsScrolling"), 3f, "ms");
table.Add("1,000 friends: managed memory for a frame at rest", widgets.Get("friendsResting"), 0f, "bytes");

Figures server = BoardRun.Start("server");
table.Add("Server: a turn, beside one bare commit to the disk", server.Get("turn") - server.Get("commit"), 1f, "ms");
table.Add("Server: 200 players, 2 turns a second each: 99 of 100 calls", server.Get("crowd"), 50f, "ms");
table.Add("Server: all timed events at once", server.Get("pull"), 5f, "ms");
table.Add("Server: ready after its start, on an existing database", server.Get("ready"), 500f, "ms");

Figures reports = BoardRun.Start("reports");
table.Add("Five reports in a frame, to a server that is gone: own work", reports.Get("mean"), 0.5f, "ms");
table.Add("Five reports in a frame, to a server that is gone: 99 of 100 frames", reports.Get("slowest"), 3f, "ms");

Figures events = BoardRun.Start("events");
table.Add("Event stream: time for an event, in those of a plain loop", events.Get("time"), 6f, "");
table.Add("Event stream: processor time for an event, in those of a plain loop", events.Get("processor"), 6f, "");
table.Add("Event stream: memory for an event, in those of a plain loop", events.Get("memory"), 4f, "");
table.Print();

// The exit code tells scripts whether all limits are met.
return table.IsMet ? 0 : 1;
