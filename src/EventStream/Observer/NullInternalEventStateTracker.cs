/*
 * Takes the place of a working tracker where nobody follows the state of events. Subscribing keeps
 * no handler and the Invoke methods return at once, so callers can report unconditionally instead
 * of testing for null. It holds no state, so one instance can serve several callers and threads.
 * Code that relies on the notifications needs InternalEventStateTracker, because a subscription
 * here succeeds but its handler is never called.
 */
namespace Jorn.Events.Observer;

public sealed class NullInternalEventStateTracker : IInternalEventStateTracker
{
    /// <summary>
    /// The empty accessors mean that no delegate is stored, so this object doesn't keep its
    /// subscribers alive.
    /// </summary>
    public event Action<object>? BeforeProcessing { add { } remove { } }
    public event Action<object>? ProcessingSuccess { add { } remove { } }
    public event Action<object>? ProcessingFail { add { } remove { } }
    public event Action<object, string>? BeforeSaving { add { } remove { } }
    public event Action<object, string>? SavingSuccess { add { } remove { } }
    public event Action<object, string, Exception?>? SavingFail { add { } remove { } }
    public event Action<bool, JsonLineEventsBatch>? BeforeSending { add { } remove { } }
    public event Action<bool, JsonLineEventsBatch>? SendingSuccess { add { } remove { } }
    public event Action<bool, JsonLineEventsBatch, Exception?>? SendingFail { add { } remove { } }
    public event Action<JsonLineEventsBatch>? BeforeRemoving { add { } remove { } }
    public event Action<JsonLineEventsBatch>? RemovingSuccess { add { } remove { } }

    public void InvokeBeforeProcessing(object ev) { }
    public void InvokeProcessingSuccess(object ev) { }
    public void InvokeProcessingFail(object ev) { }
    public void InvokeBeforeSaving(object ev, string userId) { }
    /// <summary>
    /// The sequence isn't enumerated, so a lazy query passed here never runs.
    /// </summary>
    public void InvokeBeforeSaving(IEnumerable<object> evs, string userId) { }
    public void InvokeSavingSuccess(object ev, string userId) { }
    public void InvokeSavingSuccess(IEnumerable<object> evs, string userId) { }
    public void InvokeSavingFail(object ev, string userId, Exception? ex) { }
    public void InvokeSavingFail(IEnumerable<object> evs, string userId, Exception? ex) { }
    public void InvokeBeforeSending(bool isAuth, JsonLineEventsBatch batch) { }
    public void InvokeSendingSuccess(bool isAuth, JsonLineEventsBatch batch) { }
    public void InvokeSendingFail(bool isAuth, JsonLineEventsBatch batch, Exception? ex) { }
    public void InvokeBeforeRemoving(JsonLineEventsBatch batch) { }
    public void InvokeRemovingSuccess(JsonLineEventsBatch batch) { }
}
