namespace Jorn.Events.Storage;

/// <summary>Receives the errors of event storages.</summary>
public interface IEventStorageObserver
{
    event Action<string, string, Exception?>? ReadError;
    event Action<string, string, string, Exception?>? WriteError;
    event Action<string, JsonLineEventsBatch, Exception?>? DeleteError;
    event Action<string, string, string, Exception?>? MoveError;
    event Action<string>? FileExistsAfterDelete;
    event Action<object, string, int, int>? EventSizeOverLimit;

    void InvokeReadError(string message, string path, Exception? ex);
    void InvokeWriteError(string message, string data, string path, Exception? ex);
    void InvokeDeleteError(string message, JsonLineEventsBatch batch, Exception? ex);
    void InvokeMoveError(string message, string sourcePath, string destinationPath, Exception? ex);
    void InvokeFileExistsAfterDelete(string path);
    void InvokeEventSizeOverLimit(object esEvent, string eventAsString, int eventSizeInBytes, int limit);
}

public sealed class EventStorageObserver : IEventStorageObserver
{
    public event Action<string, string, Exception?>? ReadError;
    public event Action<string, string, string, Exception?>? WriteError;
    public event Action<string, JsonLineEventsBatch, Exception?>? DeleteError;
    public event Action<string, string, string, Exception?>? MoveError;
    public event Action<string>? FileExistsAfterDelete;
    public event Action<object, string, int, int>? EventSizeOverLimit;

    public void InvokeReadError(string message, string path, Exception? ex) => ReadError?.Invoke(message, path, ex);

    public void InvokeWriteError(string message, string data, string path, Exception? ex) =>
        WriteError?.Invoke(message, data, path, ex);

    public void InvokeDeleteError(string message, JsonLineEventsBatch batch, Exception? ex) =>
        DeleteError?.Invoke(message, batch, ex);

    public void InvokeMoveError(string message, string sourcePath, string destinationPath, Exception? ex) =>
        MoveError?.Invoke(message, sourcePath, destinationPath, ex);

    public void InvokeFileExistsAfterDelete(string path) => FileExistsAfterDelete?.Invoke(path);

    public void InvokeEventSizeOverLimit(object esEvent, string eventAsString, int eventSizeInBytes, int limit) =>
        EventSizeOverLimit?.Invoke(esEvent, eventAsString, eventSizeInBytes, limit);
}
