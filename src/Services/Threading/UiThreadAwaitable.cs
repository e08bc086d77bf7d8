using System.Runtime.CompilerServices;

namespace Jorn.Threading;

public readonly struct UiThreadAwaitable(IUiThreadDispatcher dispatcher)
{
    public Awaiter GetAwaiter() => new(dispatcher);

    public readonly struct Awaiter(IUiThreadDispatcher dispatcher) : ICriticalNotifyCompletion
    {
        public bool IsCompleted => dispatcher.IsOnUiThread;
        public void GetResult() { }
        public void OnCompleted(Action continuation) => dispatcher.Post(continuation);
        public void UnsafeOnCompleted(Action continuation) => dispatcher.Post(continuation);
    }
}
