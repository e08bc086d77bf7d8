using Kestrane.Bench;

// The table's rows come from runs of their own, each in a fresh process: "Bench board option=value ..." is one of them.
if (args is ["board", ..])
{
    BoardRun.Run(args[1..]);
    return;
}

Table table = new();
Figures card = BoardRun.Start("GALLIUM_NOOP=1", "frames=1500");
table.Add("Busy board: own work for a frame", card.Get("mean"), 3f, "ms");
table.Add("Busy board: slowest frame, in mean frames", card.Get("slowest") / card.Get("mean"), 5f, "");
table.Add("Busy board: managed memory for a frame", card.Get("allocated"), 0f, "bytes");

Figures software = BoardRun.Start("", "frames=400");
table.Add("Busy board at 540 x 960, drawn by the processor", software.Get("mean"), null, "ms");
table.Add("Busy board at 540 x 960, time of all cores", software.Get("processor"), null, "ms");
table.Add("Busy board: most memory", software.Get("memory"), 350f, "MB");
table.Add("Busy board: first frame after the start", software.Get("start"), 600f, "ms");
table.Print();
