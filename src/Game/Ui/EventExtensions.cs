namespace Kestrane.Tarnhold;

public static class EventExtensions
{
    /// <summary>Calls the action the next time the event is raised, and never again.</summary>
    public static void AddSingleUseCallback(this SceneEvent sceneEvent, Action action)
    {
        sceneEvent.Add(CallOnce);

        void CallOnce()
        {
            sceneEvent.Remove(CallOnce);
            action();
        }
    }
}
