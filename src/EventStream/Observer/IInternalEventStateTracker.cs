namespace Jorn.Events.Observer;

/// <summary>
/// Passes the state of events from the stream to observers. For events without classes, the object is the <see cref="Event"/> during
/// processing, and its fields afterwards. For typed events, it is always the event.
/// </summary>
public interface IInternalEventStateTracker
{
    event Action<object>? BeforeProcessing;
    event Action<object>? ProcessingSuccess;
    event Action<object>? ProcessingFail;
    event Action<object, string>? BeforeSaving;
    event Action<object, string>? SavingSuccess;
    event Action<object, string, Exception?>? SavingFail;
    event Action<bool, JsonLineEventsBatch>? BeforeSending;
    event Action<bool, JsonLineEventsBatch>? SendingSuccess;
    event Action<bool, JsonLineEventsBatch, Exception?>? SendingFail;
    event Action<JsonLineEventsBatch>? BeforeRemoving;
    event Action<JsonLineEventsBatch>? RemovingSuccess;

    void InvokeBeforeProcessing(object ev);
    void InvokeProcessingSuccess(object ev);
    void InvokeProcessingFail(object ev);
    void InvokeBeforeSaving(object ev, string userId);
    void InvokeBeforeSaving(IEnumerable<object> evs, string userId);
    void InvokeSavingSuccess(object ev, string userId);
    void InvokeSavingSuccess(IEnumerable<object> evs, string userId);
    void InvokeSavingFail(object ev, string userId, Exception? ex);
    void InvokeSavingFail(IEnumerable<object> evs, string userId, Exception? ex);
    void InvokeBeforeSending(bool isAuth, JsonLineEventsBatch batch);
    void InvokeSendingSuccess(bool isAuth, JsonLineEventsBatch batch);
    void InvokeSendingFail(bool isAuth, JsonLineEventsBatch batch, Exception? ex);
    void InvokeBeforeRemoving(JsonLineEventsBatch batch);
    void InvokeRemovingSuccess(JsonLineEventsBatch batch);
}
