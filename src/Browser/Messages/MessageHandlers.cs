namespace Brumedo.Ludix.Browser;

public interface IBrowserDialogMessageHandler
{
    void Handle(string message);
}

public interface IBrowserMessageHandlerRegistrar
{
    void Register(IBrowserDialogMessageHandler messageHandler);
}

/// <summary>Hands each message to all its handlers, in the order in which they came. A failure keeps it from the rest.</summary>
public class CompositeBrowserMessageHandler : IBrowserMessageHandlerRegistrar, IBrowserDialogMessageHandler
{
    private readonly List<IBrowserDialogMessageHandler> handlers = [];

    public void Register(IBrowserDialogMessageHandler messageHandler) => handlers.Add(messageHandler);

    public void Handle(string message)
    {
        foreach (IBrowserDialogMessageHandler handler in handlers)
            handler.Handle(message);
    }
}
