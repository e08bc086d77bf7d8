using Kestrane.Bench;
using Kestrane.Bench.Economy;

switch (args)
{
    // The table's rows come from runs of their own, each in a fresh process: "Bench board option=value ..." is one of them.
    case ["board", ..]:
        BoardRun.Run(args[1..]);
        return;
    case ["start"]:
        StartRun.Run();
        return;
    case ["widgets"]:
        WidgetsRun.Run();
        return;
    case ["server"]:
        await ServerFigures.Measure();
        return;
    case ["events"]:
        await EventFigures.Measure();
        return;

    // How many turns, minutes and days each island takes players of three levels of skill.
    case ["economy"]:
        await IslandTimes.Print();
        return;
}

Table table = new();
Figures card = BoardRun.Start("GALLIUM_NOOP=1", "board frames=1500");
table.Add("Busy board: own work for a frame", card.Get("work"), 3f, "ms");
table.Add("Busy board: slowest frame, in mean frames", card.Get("slowest") / card.Get("work"), 5f, "");
table.Add("Busy board: managed memory for a frame", card.Get("allocated"), 0f, "bytes");

Figures software = BoardRun.Start("", "board frames=400");
table.Add("Busy board at 540 x 960, drawn by the processor", software.Get("mean"), null, "ms");
table.Add("Busy board at 540 x 960, time of all cores", software.Get("processor"), null, "ms");
table.Add("Busy board: most memory", software.Get("memory"), 350f, "MB");
table.Add("Busy board: first frame after the start", software.Get("start"), 600f, "ms");

Figures start = BoardRun.Start("", "start");
table.Add("Start: until something is seen", start.Get("picture"), 600f, "ms");
table.Add("Start of a player who comes back: until the board takes a press", start.Get("board"), 3000f, "ms");

Figures widgets = BoardRun.Start("GALLIUM_NOOP=1", "widgets");
table.Add("A popup seen for the first time: longest frame", widgets.Get("popup"), 50f, "ms");
table.Add("A list of 10,000 entries: rows made, in screens full", widgets.Get("rows"), 1.3f, "");
table.Add("A list of 10,000 entries: managed memory for a frame", widgets.Get("scrolling"), 0f, "bytes");

Figures server = BoardRun.Start("", "server");
table.Add("Server: a turn on the disk, in bare commits of one row", server.Get("turn") / server.Get("commit"), 3f, "");
table.Add("Server: 50 players, 2 turns a second each: 99 of 100 calls", server.Get("crowd"), 50f, "ms");
table.Add("Server: all timed events at once", server.Get("pull"), 5f, "ms");
table.Add("Server: ready after its start, on an existing database", server.Get("ready"), 500f, "ms");

Figures events = BoardRun.Start("", "events");
table.Add("Event stream: time for an event, in those of a plain loop", events.Get("time"), 4f, "");
table.Add("Event stream: processor time for an event, in those of a plain loop", events.Get("processor"), 4f, "");
table.Add("Event stream: memory for an event, in those of a plain loop", events.Get("memory"), 4f, "");
table.Print();
