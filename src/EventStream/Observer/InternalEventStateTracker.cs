/*
 * Tells subscribers how far events and batches have come through processing, saving, sending and
 * removal. Each Invoke method raises its matching event synchronously on the caller's thread, so a
 * handler's exception reaches the caller and keeps later handlers from running. The overloads for
 * sequences split them into one call per event, so handlers deal with single events. Without
 * subscribers a call has no effect.
 */
namespace Jorn.Events.Observer;

public sealed class InternalEventStateTracker : IInternalEventStateTracker
{
    public event Action<object>? BeforeProcessing;
    public event Action<object>? ProcessingSuccess;
    public event Action<object>? ProcessingFail;
    public event Action<object, string>? BeforeSaving;
    public event Action<object, string>? SavingSuccess;
    public event Action<object, string, Exception?>? SavingFail;
    public event Action<bool, JsonLineEventsBatch>? BeforeSending;
    public event Action<bool, JsonLineEventsBatch>? SendingSuccess;
    public event Action<bool, JsonLineEventsBatch, Exception?>? SendingFail;
    public event Action<JsonLineEventsBatch>? BeforeRemoving;
    public event Action<JsonLineEventsBatch>? RemovingSuccess;

    public void InvokeBeforeProcessing(object ev) => BeforeProcessing?.Invoke(ev);
    public void InvokeProcessingSuccess(object ev) => ProcessingSuccess?.Invoke(ev);
    public void InvokeProcessingFail(object ev) => ProcessingFail?.Invoke(ev);
    public void InvokeBeforeSaving(object ev, string userId) => BeforeSaving?.Invoke(ev, userId);
    public void InvokeSavingSuccess(object ev, string userId) => SavingSuccess?.Invoke(ev, userId);
    public void InvokeSavingFail(object ev, string userId, Exception? ex) => SavingFail?.Invoke(ev, userId, ex);
    public void InvokeBeforeSending(bool isAuth, JsonLineEventsBatch batch) => BeforeSending?.Invoke(isAuth, batch);
    public void InvokeSendingSuccess(bool isAuth, JsonLineEventsBatch batch) => SendingSuccess?.Invoke(isAuth, batch);
    public void InvokeSendingFail(bool isAuth, JsonLineEventsBatch batch, Exception? ex) =>
        SendingFail?.Invoke(isAuth, batch, ex);
    public void InvokeBeforeRemoving(JsonLineEventsBatch batch) => BeforeRemoving?.Invoke(batch);
    public void InvokeRemovingSuccess(JsonLineEventsBatch batch) => RemovingSuccess?.Invoke(batch);

    /// <summary>
    /// Arguments typed as a sequence of reference types bind here. A list held in a variable of
    /// type object goes to the single-event overload instead and is reported as one event.
    /// </summary>
    public void InvokeBeforeSaving(IEnumerable<object> evs, string userId)
    {
        foreach (object ev in evs)
            InvokeBeforeSaving(ev, userId);
    }

    public void InvokeSavingSuccess(IEnumerable<object> evs, string userId)
    {
        foreach (object ev in evs)
            InvokeSavingSuccess(ev, userId);
    }

    /// <summary>
    /// Three events give three SavingFail calls that share the same exception, which may be null.
    /// An empty sequence raises nothing.
    /// </summary>
    public void InvokeSavingFail(IEnumerable<object> evs, string userId, Exception? ex)
    {
        foreach (object ev in evs)
            InvokeSavingFail(ev, userId, ex);
    }
}
