namespace Brumedo.Ludix.Browser;

public interface IBrowserDialogMessageHandler
{
    void Handle(string message);
}

public interface IBrowserMessageHandlerRegistrar
{
    void Register(IBrowserDialogMessageHandler messageHandler);
}

/// <summary>Passes each message to all handlers, in the order of their registration. If one throws, the rest don't get the message.</summary>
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
