namespace Kestrane.Ombrix;

/// <summary>An object that is needed often and briefly, so it is kept for reuse.</summary>
public class Poolable : Component
{
    /// <summary>The id of its template.</summary>
    public string Id { get; internal set; } = "";

    /// <summary>Shows the object. Effects that end by themselves last this many seconds longer.</summary>
    public virtual void Activate(float extraLife) => this.Show();

    public virtual void Return() => this.Hide();
}
