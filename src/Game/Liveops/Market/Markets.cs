namespace Kestrane.Tarnhold;

/// <summary>The six markets, which take turns.</summary>
public sealed class MesA(EventFrame frame, ShopManager shopManager) : MesManager(frame, shopManager, "MesA");

public sealed class MesB(EventFrame frame, ShopManager shopManager) : MesManager(frame, shopManager, "MesB");

public sealed class MesC(EventFrame frame, ShopManager shopManager) : MesManager(frame, shopManager, "MesC");

public sealed class MesD(EventFrame frame, ShopManager shopManager) : MesManager(frame, shopManager, "MesD");

public sealed class MesE(EventFrame frame, ShopManager shopManager) : MesManager(frame, shopManager, "MesE");

public sealed class MesF(EventFrame frame, ShopManager shopManager) : MesManager(frame, shopManager, "MesF");
