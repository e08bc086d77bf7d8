namespace Vantry;

/// <summary>Passes the texts to a function of the host.</summary>
public sealed class DelegateTarget(Action<string> writerFunc, IFormatter? formatter = null) : Target(formatter)
{
    public override void Write(string content) => writerFunc(content);
}
