/*
 * Serves as the probe of the object tests: it logs the steps it gets from the engine, in order and
 * separated by spaces. An action hooked into a step runs inside it, so a test can change the scene
 * or throw at that very moment.
 */
namespace Kestrane.Engine.Tests;

/// <summary>Writes down its steps, and can run an action in one of them.</summary>
internal sealed class Watched : Component
{
    private readonly List<string> steps = [];
    private readonly Dictionary<string, Action> doings = [];

    public string Steps => string.Join(' ', steps);

    /// <summary>
    /// A step holds one action: a second call for the same step replaces the first.
    /// </summary>
    public void When(string step, Action doing) => doings[step] = doing;

    public override void Created() => Remember("created");
    public override void Enabled() => Remember("enabled");
    public override void Started() => Remember("started");
    public override void Update(float deltaTime) => Remember("update");
    public override void LateUpdate(float deltaTime) => Remember("late");
    public override void Disabled() => Remember("disabled");
    public override void Destroyed() => Remember("destroyed");

    private void Remember(string step)
    {
        // The step is logged before its action runs, so it is there even when the action throws or
        // reads the log.
        steps.Add(step);
        if (doings.TryGetValue(step, out Action? doing))
            doing();
    }
}
