namespace Kestrane.Ombrix;

/// <summary>Something that is needed often and briefly, so that it is kept for the next time.</summary>
public class Poolable : Component
{
    /// <summary>The template it was made from.</summary>
    public string Id { get; internal set; } = "";

    /// <summary>Shows it. What burns out by itself lives so many seconds longer this time.</summary>
    public virtual void Activate(float extraLife) => this.Show();

    public virtual void Return() => this.Hide();
}
